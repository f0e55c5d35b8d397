in vec2 seen;
out vec4 colour;
uniform sampler2D image;

void main()
{
    colour = texture(image, seen * 0.5 + 0.5);
}
