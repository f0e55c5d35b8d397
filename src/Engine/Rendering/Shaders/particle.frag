#include "frame.glsl"
uniform sampler2D sheet;

in vec2 texturePlace;
in vec4 light;
in float haze;
out vec4 colour;

void main()
{
    vec4 shape = texture(sheet, texturePlace);
    colour = vec4(mix(shape.rgb * light.rgb, hazeColour, haze), shape.a * light.a);
}
