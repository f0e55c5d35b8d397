// Surfaces that carry a picture: signs, cloths, whatever was merged from patterns. "part" shows only a piece of it: left,
// bottom, width and height.
#include "surface.glsl"
uniform sampler2D image;
uniform vec4 tint;
uniform vec4 part;

void main()
{
    vec4 c = texture(image, part.xy + texturePlace * part.zw) * tint;
    colour = vec4(finish(c.rgb * c.rgb * lightOn(normalize(normal), paint.a, sunHere()), haze), c.a);
}
