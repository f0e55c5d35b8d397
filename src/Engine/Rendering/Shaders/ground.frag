#include "frame.glsl"
#include "sunmaps.glsl"
in vec4 shadeHaze;
in vec4 placeSunNear;
in vec4 sunPlaces;
out vec4 colour;
uniform sampler2D groundPaint;
uniform sampler2D groundDetail;
uniform vec4 paintArea;
uniform float grit;

void main()
{
    vec4 paint = texture(groundPaint, (placeSunNear.xy - paintArea.xy) * paintArea.zw);
    vec3 detail = texture(groundDetail, placeSunNear.xy * 0.19).rgb;
    float fine = detail.b;
    float texel = mix(1.0 + grit * (1.3 * detail.g - 0.65), 0.66 + 0.74 * detail.r, smoothstep(0.35, 0.65, paint.a + (fine - 0.5) * 0.5));
    float turf = mix(1.0, 0.86, paint.a); // grass shades the ground, and looks the same beyond where it is drawn
    vec3 c = paint.rgb * (turf * (1.0 + 0.24 * (fine - 0.5) * max(grit, paint.a)) * mix(1.0, texel, placeSunNear.w));
    colour = vec4(mix(c * sqrt(shadeHaze.rgb + sunLight * (placeSunNear.z * sunAt(sunPlaces))), hazeColour, shadeHaze.a), 1.0);
}
