#include "casting.glsl"
uniform sampler2D portrait;
in vec2 texturePlace;
out vec4 colour;

void main()
{
    if (texture(portrait, texturePlace).a < 0.45)
        discard;

    colour = castHere();
}
