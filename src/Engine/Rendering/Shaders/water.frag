#include "frame.glsl"
#include "sunmaps.glsl"
in vec3 place;
in vec3 waves;
in float depth;
in float presence;
in float haze;
out vec4 colour;
uniform vec3 zenith;
uniform vec3 horizon;
uniform vec3 deep;
uniform sampler2D noise;

void main()
{
    vec3 toEye = normalize(cameraPosition - place);
    vec2 from = waves.xy - vec2(0.0, time * waves.z);
    vec2 ripple = texture(noise, from * 0.21 + vec2(time * 0.012, time * 0.007)).yz - 0.5;
    ripple += texture(noise, from * 0.47 - vec2(time * 0.015, time * 0.004)).yz - 0.5;
    float rough = (0.16 + 0.10 * min(waves.z, 1.0)) * mix(1.0, 0.3, smoothstep(8.0, 60.0, length(cameraPosition - place)));
    vec3 normal = normalize(vec3(ripple.x * rough, 1.0, ripple.y * rough));
    float mirror = 0.12 + 0.78 * pow(1.0 - clamp(dot(normal, toEye), 0.0, 1.0), 2.6);
    vec3 way = reflect(-toEye, normal);
    vec3 sky = mix(horizon, zenith, 1.0 - pow(1.0 - clamp(way.y, 0.0, 1.0), 3.2));
    sky = mix(sky * vec3(0.50, 0.62, 0.52), sky, smoothstep(-0.02, 0.34, way.y)); // trees stand on the far shore

    float sun = sunAt(seenFromSun(place));
    vec3 c = mix(deep * mix(0.72, 1.0, sun), sky, mirror);
    c += sunLight * sun * pow(max(dot(way, sunDirection), 0.0), 180.0) * 1.2;
#ifdef NIGHT
    float glint = texture(noise, from * 1.9 + ripple * 0.6).a * texture(noise, from * 1.3 - vec2(time * 0.05, time * 0.03)).a;
    c += night * smoothstep(0.50, 0.62, glint) * vec3(0.55, 0.70, 0.95); // the springs glitter by night
#endif
    float foam = smoothstep(0.10, 0.03, abs(depth - 0.06 - 0.05 * sin(time * 0.8 + ripple.x * 9.0)));
#ifdef LAPS
    foam = max(foam, 3.0 * smoothstep(0.16, 0.04, gapToSolid() + ripple.y * 0.08) * smoothstep(0.08, 0.16, depth));
#endif
    c += foam * (0.10 + 0.10 * waves.z) * (horizon + 0.1);
    colour = vec4(mix(c, hazeColour, haze), mix(0.25, 0.94, smoothstep(0.0, 0.35, depth)) * presence);
}
