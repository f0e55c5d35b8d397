// Trees, bushes and stones.
#include "plant.glsl"

void main()
{
    grow(footSize.w, turned(inNormal), 1.0);
}
