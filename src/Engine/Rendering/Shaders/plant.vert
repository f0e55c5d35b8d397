// Trees, bushes and stones.
#include "plant.glsl"
#include "sunmaps.glsl"

out vec3 fromCamera;

void main()
{
    vec3 normal = turned(inNormal);
    vec3 place = turned(inPosition * footSize.w) + footSize.xyz;
    fromCamera = place - cameraPosition;
    float sun = sunOn(underSun(place, normal * 2.0));
    grow(footSize.w, normal, mix(0.3, 1.0, sun)); // leaves let some light through
}
