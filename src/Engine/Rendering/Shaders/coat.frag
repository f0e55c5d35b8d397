// Fur of a horse. Paint: shade, openness, hoof, bare skin. Markings are drawn by the place in the unposed model.
#include "surface.glsl"
uniform sampler2D ramp;
uniform float dapples;
uniform float patches;
uniform float patchSeed;
uniform float socks;
uniform float blaze;
uniform float lightHooves;
uniform float headHeight;
uniform float headForward;
uniform float headPitch;
uniform float headSize;
uniform float size;
uniform vec4 white;

void main()
{
    keepClear();
    vec3 n = normalize(normal);
    vec3 r = rest / size;
    float side = abs(r.x);

    // Along the face from the poll to the nose, and out of the forehead.
    vec2 head = vec2(r.z - headForward, r.y - headHeight) / headSize;
    float along = head.x * cos(headPitch) - head.y * sin(headPitch);
    float out_ = head.x * sin(headPitch) + head.y * cos(headPitch);
    bool isHead = r.z > headForward - 0.095;

    vec4 fine = texture(noise, r.zy * 0.88 + vec2(r.x * 0.35, r.x * 0.2));
    vec4 wide = texture(noise, r.zy * 0.42 + vec2(r.x * 0.55 + 0.1, 0.31 + r.x * 0.3) + patchSeed);
    float shade = paint.x + (fine.y - 0.5) * 0.07;
    shade += dapples * smoothstep(0.62, 0.95, r.y) * (isHead ? 0.25 : 1.0) * (fine.x - 0.45) * (0.09 + 0.22 * wide.y);
    vec3 fur = texture(ramp, vec2(clamp(shade, 0.02, 0.98), 0.5)).rgb;

    float wobble = (wide.y - 0.5) * 0.11;
    float marked = socks > 0.0 ? smoothstep(0.012, -0.012, r.y - socks - wobble * 0.9) : 0.0;
    if (isHead && blaze > 0.0)
    {
        float width = blaze * (0.62 + 0.55 * smoothstep(0.12, 0.0, abs(along - 0.13)) + 0.35 * smoothstep(0.36, 0.54, along)) + wobble * 0.10;
        marked = max(marked, smoothstep(0.006, -0.006, side - width) * step(0.0, out_) * smoothstep(0.02, 0.05, along));
    }

    if (patches > 0.0)
    {
        float patch_ = wide.z + 0.20 * smoothstep(0.80, 0.45, r.y) + 0.10 * smoothstep(0.22, 0.0, abs(r.z - 0.20)) - 0.25 * smoothstep(0.70, 1.0, r.z);
        marked = max(marked, smoothstep(0.0, 0.035, patch_ - patches));
    }

    fur = mix(fur, white.rgb * (0.93 + 0.07 * fine.y), marked);
    fur = mix(fur, mix(fur * 0.72 + vec3(0.03, 0.02, 0.03), vec3(0.80, 0.62, 0.58), marked * 0.7), paint.w * 0.75);
    if (isHead)
    {
        float nostril = length(vec2(along - 0.560 + (out_ - 0.022) * 0.4, (out_ - 0.022) * 1.2));
        fur *= mix(1.0, 0.30, smoothstep(0.025, 0.013, nostril) * step(0.03, side));
        float mouth = out_ + 0.040 - 0.10 * max(0.0, 0.53 - along) + 0.02 * smoothstep(0.5, 0.43, along);
        fur *= mix(1.0, 0.55, smoothstep(0.0055, 0.0015, abs(mouth)) * smoothstep(0.435, 0.465, along));
    }

    vec3 hoof = mix(vec3(0.30, 0.25, 0.22), vec3(0.80, 0.70, 0.58), lightHooves) * (0.85 + 0.3 * smoothstep(0.0, 0.09, r.y));
    fur = mix(fur, hoof, paint.z);

    float sun = sunHere();
    vec3 lit = fur * fur * (lightOn(n, paint.y, sun) + lampsOn(place, n));
    lit += skyLight * rimOf(n) * 0.20 * paint.y * (0.65 + 0.325 * n.y) + sunLight * shineOf(n, 22.0) * 0.055 * sun;
    colour = vec4(finish(lit, haze), 1.0);
}
