uniform sampler2D portrait;
uniform vec3 hazeColour;
in vec3 light;
in vec3 tint;
in vec2 texturePlace;
in float haze;
out vec4 colour;

void main()
{
    vec4 c = texture(portrait, texturePlace);
    if (c.a < 0.45)
        discard;

    colour = vec4(mix(c.rgb * tint * light, hazeColour, haze), 1.0);
}
