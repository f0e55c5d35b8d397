// A pixel of the shadows. Its height is spread over three channels that fill one after another, which survives smoothing.
uniform vec2 shadowHeights;
in float height;

vec4 castHere()
{
    return vec4(1.0, clamp((height - shadowHeights.x) * shadowHeights.y * 3.0 - vec3(0.0, 1.0, 2.0), 0.0, 1.0));
}
