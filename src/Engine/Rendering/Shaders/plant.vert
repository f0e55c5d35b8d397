// Trees, bushes and stones.
#include "plant.glsl"
#include "sunmaps.glsl"

void main()
{
    vec3 normal = turned(inNormal);
    float sun = sunOn(underSun(turned(inPosition * footSize.w) + footSize.xyz, normal * 2.0));
    grow(footSize.w, normal, mix(0.3, 1.0, sun)); // leaves let some light through
}
