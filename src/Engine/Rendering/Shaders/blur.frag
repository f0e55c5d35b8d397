// One pass of many: each reaches further than the one before.
in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 pixel;
uniform float reach;

void main()
{
    vec2 here = seen * 0.5 + 0.5;
    vec2 step_ = pixel * reach;
    colour = 0.25 * texture(image, here);
    colour += 0.1875 * (texture(image, here + step_) + texture(image, here - step_));
    colour += 0.1875 * (texture(image, here + step_ * vec2(1.0, -1.0)) + texture(image, here + step_ * vec2(-1.0, 1.0)));
}
