// Surfaces that carry their colour in their paint: red, green, blue, openness.
#include "surface.glsl"
uniform vec4 tint;
uniform float glow;

void main()
{
    vec3 c = paint.rgb * tint.rgb;
    colour = vec4(finish(c * c * (lightOn(normalize(normal), paint.a, sunHere()) + glow), haze), tint.a);
}
