// The picture of a plant or stone as a map shows it: it lies at the height of the crown, lit as if it were round, and brightly, to stand out from the grass.
#include "portrait.glsl"

vec3 turned(vec3 v)
{
    return vec3(v.x * turnLean.x + v.z * turnLean.y, v.y, v.z * turnLean.x - v.x * turnLean.y);
}

void main()
{
    show(footSize.xyz + turned(inPosition) * footSize.w, normalize(turned(inNormal)), 1.4);
}
