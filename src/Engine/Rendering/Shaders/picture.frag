// A flat picture in the world, with or without the world's light.
#include "surface.glsl"
uniform sampler2D image;
uniform vec4 tint;
uniform vec4 region; // left, bottom, width, height
uniform float isLit;

void main()
{
    vec4 c = texture(image, region.xy + texturePlace * region.zw) * tint * vec4(paint.rgb, 1.0);
    if (c.a < 0.004)
        discard;

    vec3 lit = c.rgb * c.rgb * mix(vec3(1.0), lightOn(normalize(normal), 1.0, 1.0), isLit);
    colour = vec4(finish(lit, haze * isLit), c.a * paint.a);
}
