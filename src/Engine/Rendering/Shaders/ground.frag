#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
#include "sunmaps.glsl"
in vec3 normal;
in vec3 place;
in float haze;
out vec4 colour;
uniform sampler2D groundPaint;
uniform sampler2D groundDetail;
uniform sampler2D noise;
uniform vec4 paintArea;

void main()
{
    vec4 paint = texture(groundPaint, (place.xz - paintArea.xy) * paintArea.zw);
    vec3 detail = texture(groundDetail, place.xz * 0.19).rgb;
    float coarse = texture(noise, place.xz * 0.085).a;
    float fine = detail.b;
    float near = smoothstep(40.0, 8.0, length(place - cameraPosition));
    float texel = mix(0.35 + 1.3 * detail.g, 0.66 + 0.74 * detail.r, smoothstep(0.35, 0.65, paint.a + (fine - 0.5) * 0.5));
    float turf = mix(1.0, 0.86, paint.a); // grass shades the ground, and looks the same beyond where it is drawn
    vec3 c = paint.rgb * turf * (0.78 + 0.20 * coarse + 0.24 * fine) * mix(1.0, texel, near);
    colour = vec4(finish(c * c * (lightOn(normalize(normal), 1.0, sunAt(place)) + lampsOn(place, normalize(normal))), haze), 1.0);
}
