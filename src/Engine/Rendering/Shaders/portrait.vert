// The picture of a tree or bush, lit as if it were round.
#include "portrait.glsl"

void main()
{
    stand(footSize.w, normalize(facing(inNormal.xy) - away() * 0.7), 1.0);
}
