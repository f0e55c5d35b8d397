uniform sampler2D portrait;
uniform vec3 hazeColour;
in vec4 lightHaze;
in vec2 texturePlace;
out vec4 colour;

void main()
{
    vec4 c = texture(portrait, texturePlace);
    if (c.a < 0.45)
        discard;

    colour = vec4(mix(c.rgb * lightHaze.rgb, hazeColour, lightHaze.a), 1.0);
}
