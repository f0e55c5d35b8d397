#include "casting.glsl"
out vec4 colour;

void main()
{
    colour = castHere();
}
