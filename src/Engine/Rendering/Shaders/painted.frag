// Surfaces that carry their colour in their paint: red, green, blue, openness. A texture place below 0 is a lamp: it
// shines by night in its own warm light.
#include "surface.glsl"
uniform vec4 tint;
uniform float glow;

void main()
{
    keepClear();
    vec3 c = paint.rgb * tint.rgb;
    float lamp = max(-texturePlace.y, 0.0) * night;
    vec3 lit = c * c * (lightOn(normalize(normal), paint.a, sunHere()) + lampsOn(place, normalize(normal)) + glow);
    lit = mix(lit, vec3(1.0, 0.72, 0.30) * (0.75 + 0.25 * paint.g), min(lamp, 1.0));
    colour = vec4(finish(lit, haze * (1.0 - 0.6 * min(lamp, 1.0))), tint.a);
}
