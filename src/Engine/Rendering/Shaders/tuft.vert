// Grass and flowers, lit and shaded as the ground they stand on.
#include "plant.glsl"
#include "sunmaps.glsl"
#include "growing.glsl"

void main()
{
    grow(sizeOf(footSize, tintChance.w), normalize(vec3(turnLean.z, 1.0, turnLean.w)), sunAt(seenFromSun(footSize.xyz + vec3(0.0, 0.1, 0.0))));
}
