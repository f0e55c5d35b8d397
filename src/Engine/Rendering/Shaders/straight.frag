// Drawing into a clear picture weakens colours by their alpha; whoever shows the picture wants them whole.
in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 part; // of the image that was drawn

void main()
{
    vec4 c = texture(image, (seen * 0.5 + 0.5) * part);
    colour = vec4(c.rgb / max(c.a, 0.004), c.a);
}
