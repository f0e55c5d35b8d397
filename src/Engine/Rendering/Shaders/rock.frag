// Rock in layers, with bands of dark nodules. It needs no paint: all is told by the place in the world.
#include "surface.glsl"
in vec3 lampSum;
in vec3 lampSide;
uniform sampler2D ramp;

void main()
{
    vec4 wide = texture(noise, place.xz * 0.035 + place.y * 0.011);
    vec4 fine = texture(noise, vec2(place.x + place.z * 0.7, place.y * 2.0 + place.z * 0.5) * 0.09);
    float layer = fract(place.y * 0.55 + wide.y * 0.9);
    float nodules = smoothstep(0.14, 0.04, abs(layer - 0.5)) * smoothstep(0.66, 0.84, fine.x);
    vec3 c = texture(ramp, vec2(clamp(0.35 + 0.3 * layer + 0.35 * fine.y - 0.24 * nodules, 0.02, 0.98), 0.5)).rgb;
    vec3 n = normalize(normal + (fine.yzw - 0.5) * 0.55 + vec3(0.0, (layer - 0.5) * 0.5, 0.0));
    colour = vec4(finish(c * c * (lightOn(n, 1.0, 0.0) + dimmed(lampSum * turnedTo(n, lampSide))), haze), 1.0);
}
