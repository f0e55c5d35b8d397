// Cloth, leather, wood, stone, skin: anything whose colours come from rows of shades.
// Paint: shade, openness, share of the second colours, share of the third.
#include "surface.glsl"
uniform sampler2D ramp;
uniform sampler2D second;
uniform sampler2D third;
uniform vec4 tint;
uniform float grain;
uniform float shine;
uniform float warmth; // light that passes through skin
uniform float glow;   // what it shines by itself at night

void main()
{
    keepClear();
    vec3 n = normalize(normal);
    float shade = clamp(paint.x + (texture(noise, rest.zy * 2.3 + rest.x).y - 0.5) * grain, 0.02, 0.98);
    vec3 c = texture(ramp, vec2(shade, 0.5)).rgb;
    c = mix(c, texture(second, vec2(shade, 0.5)).rgb, smoothstep(0.4, 0.6, paint.z));
    c = mix(c, texture(third, vec2(shade, 0.5)).rgb, smoothstep(0.4, 0.6, paint.w));
    c *= tint.rgb;
    float sun = sunHere();
    vec3 light = lightOn(n, paint.y, sun) + lampsOn(place, n) + vec3(0.10, 0.03, 0.02) * warmth * sunLight * smoothstep(-0.6, 0.3, dot(n, sunDirection));
    vec3 lit = c * c * (light + glow) + skyLight * rimOf(n) * 0.16 * paint.y + sunLight * shineOf(n, 20.0) * shine * sun;
    colour = vec4(finish(lit, haze), tint.a);
}
