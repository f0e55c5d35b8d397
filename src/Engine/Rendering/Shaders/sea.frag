// Clear over sand, deep further out, with breakers that come in one behind another.
#include "frame.glsl"
in vec3 place;
in vec2 depthSeaward;
in float haze;
out vec4 colour;
uniform vec3 zenith;
uniform vec3 horizon;
uniform vec3 deep;
uniform sampler2D noise;

void main()
{
    float depth = depthSeaward.x;
    vec4 wide = texture(noise, place.xz * vec2(0.012, 0.03) - vec2(0.0, time * 0.008));
    vec4 fine = texture(noise, place.xz * vec2(0.07, 0.15) - vec2(time * 0.01, time * 0.03));
    vec3 normal = normalize(vec3((fine.y - 0.5) * 0.22, 1.0, (wide.a + fine.a - 1.0) * 0.2));
    vec3 toEye = normalize(cameraPosition - place);
    float glancing = 1.0 - max(dot(normal, toEye), 0.0);
    vec3 c = mix(deep * vec3(1.7, 1.55, 1.2), deep * (0.8 + 0.35 * wide.y), smoothstep(0.1, 2.2, depth));
    c = mix(c, mix(zenith, horizon, 0.6), 0.42 * glancing * glancing * glancing);
    c += sunLight * pow(max(dot(reflect(-toEye, normal), sunDirection), 0.0), 70.0) * 0.9;

    float behindCrest = fract(depthSeaward.y * 0.085 + time * 0.09 + wide.z * 0.9);
    float breaker = smoothstep(0.0, 0.03, behindCrest) * smoothstep(0.42, 0.0, behindCrest) * smoothstep(1.9, 0.5, depth);
    float foam = smoothstep(0.42, 0.62, max(breaker, smoothstep(0.07, 0.0, depth)) * (0.35 + fine.a) + 0.36 * wide.a * fine.x);
#ifdef LAPS
    foam = max(foam, 0.75 * smoothstep(0.17, 0.05, gapToSolid() + (fine.y - 0.5) * 0.12) * smoothstep(0.05, 0.12, depth));
#endif
    c = mix(c, sqrt(skyLight + sunLight * 0.6), foam * 0.9);
    float solid = max(mix(0.3, 1.0, smoothstep(0.0, 0.55, depth)), foam) * smoothstep(0.0, 0.015, depth);
    colour = vec4(mix(c, hazeColour, haze), solid);
}
