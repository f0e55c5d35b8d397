// The picture of grass, lit and shaded as the ground it stands on.
#include "portrait.glsl"
#include "sunmaps.glsl"
#include "growing.glsl"

void main()
{
    stand(sizeOf(footSize, tintChance.w), normalize(vec3(turnLean.z, 1.0, turnLean.w)), sunAt(seenFromSun(footSize.xyz + vec3(0.0, 0.1, 0.0))));
}
