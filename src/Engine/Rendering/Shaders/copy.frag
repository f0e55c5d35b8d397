in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 part; // of the image that was drawn

void main()
{
    colour = texture(image, (seen * 0.5 + 0.5) * part);
}
