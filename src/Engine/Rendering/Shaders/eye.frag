// An eye drawn on a disc that runs from -1 to 1; "closed" moves the lid. Animals have dark eyes with a long pupil,
// people white ones with a round iris.
#include "surface.glsl"
uniform sampler2D ramp;
uniform vec4 iris;
uniform float closed;
uniform float human;

void main()
{
    keepClear();
    vec2 u = texturePlace;
    float r = length(u);
    vec3 skin = texture(ramp, vec2(mix(0.30, 0.62, human), 0.5)).rgb;
    vec3 lash = mix(texture(ramp, vec2(0.03, 0.5)).rgb * 0.35, vec3(0.16, 0.09, 0.08), human);

    vec3 ball;
    if (human > 0.5)
    {
        ball = vec3(0.97, 0.95, 0.93) * (1.0 - 0.25 * smoothstep(0.1, 0.8, u.y));
        float around = length((u - vec2(0.0, 0.02)) * vec2(1.0, 0.86));
        ball = mix(ball, iris.rgb * (0.55 + 0.8 * smoothstep(0.3, -0.6, u.y)), smoothstep(0.72, 0.67, around));
        ball = mix(ball, iris.rgb * 0.3, smoothstep(0.06, 0.0, abs(around - 0.69)));
        ball = mix(ball, vec3(0.05), smoothstep(0.42, 0.34, around));
    }
    else
    {
        ball = iris.rgb * (0.30 + 1.15 * smoothstep(0.30, -0.80, u.y));
        ball = mix(ball, vec3(0.055, 0.035, 0.035), smoothstep(0.66, 0.48, length((u - vec2(0.02, 0.06)) * vec2(0.78, 1.0))));
        ball *= mix(1.0, 0.30, smoothstep(0.0, 0.65, u.y));
    }

    float upper = mix(0.74, -0.76, closed) - 0.36 * (u.x + 0.04 * (1.0 - human)) * (u.x + 0.04 * (1.0 - human));
    float lower = mix(-0.74, -0.95, human) + 0.30 * u.x * u.x;
    float rim = max(smoothstep(upper, upper + 0.05, u.y), smoothstep(0.90, 0.96, r) * mix(1.0, step(-0.35, u.y), human));
    ball = mix(ball, lash, max(rim, smoothstep(lower + 0.05, lower, u.y) * 0.8 * (1.0 - human)));
    float covered = max(smoothstep(upper + 0.12, upper + 0.19, u.y), smoothstep(lower - 0.06, lower - 0.14, u.y));
    ball = mix(ball, skin, covered);

    float shine = smoothstep(0.23, 0.18, length(u - vec2(0.20, 0.24))) + 0.45 * smoothstep(0.12, 0.06, length(u - vec2(-0.24, -0.34)));
    float lid = max(smoothstep(upper, upper + 0.05, u.y), smoothstep(lower, lower - 0.05, u.y));
    float bright = min(1.0, sunLight.g + skyLight.g);
    vec3 light = mix(vec3(bright), lightOn(normalize(normal), 1.0, sunHere()), mix(0.6, 1.0, lid));
    colour = vec4(finish(ball * ball * light + vec3(shine * 0.95 * (1.0 - lid) * (0.35 + 0.65 * bright)), haze), 1.0);
}
