// Surfaces that carry a picture: signs, cloths, whatever was merged from patterns. "part" shows only a piece of it: left,
// bottom, width and height.
#include "surface.glsl"
uniform sampler2D image;
uniform vec4 tint;
uniform vec4 part;
uniform float glow; // 1 shines by itself, whatever the light

void main()
{
    keepClear();
    vec4 c = texture(image, part.xy + texturePlace * part.zw) * tint;
    colour = vec4(finish(c.rgb * c.rgb * mix(lightOn(normalize(normal), paint.a, sunHere()) + lampsOn(place, normalize(normal)), vec3(1.0), glow), haze), c.a);
}
