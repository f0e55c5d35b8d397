uniform sampler2D image;
uniform vec3 hazeColour;
in vec4 tint;
in vec2 texturePlace;
in float haze;
out vec4 colour;

void main()
{
    vec4 c = texture(image, texturePlace) * tint;
    if (c.a < 0.004)
        discard;

    colour = vec4(mix(c.rgb, hazeColour, haze), c.a);
}
