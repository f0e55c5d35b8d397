// Sunlight in dusty air: a tube along z that is strongest where one looks through most of it, and fades at its ends.
#include "surface.glsl"
uniform float strength;

void main()
{
    float through = dot(normalize(normal - sunDirection * dot(normal, sunDirection)), normalize(cameraPosition - place));
    float streaks = 0.6 + 0.8 * texture(noise, rest.xy * 0.3 + time * 0.01).y;
    float ends = smoothstep(0.02, 0.12, rest.z) * smoothstep(1.0, 0.7, rest.z) * smoothstep(2.0, 9.0, length(cameraPosition - place));
    colour = vec4(sqrt(sunLight) * 1.05, strength * through * through * streaks * ends * (1.0 - haze));
}
