in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform mat4 toPicture;

void main()
{
    colour = texture(image, (toPicture * vec4(seen, 0.0, 1.0)).xy * 0.5 + 0.5);
}
