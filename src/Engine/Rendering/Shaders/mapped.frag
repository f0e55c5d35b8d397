// A pattern whose chosen channels say which colour of a row stands there.
#include "surface.glsl"
uniform sampler2D image;
uniform sampler2D ramp;
uniform vec4 channel;
uniform vec4 tint;

void main()
{
    keepClear();
    vec4 c = texture(ramp, vec2(clamp(dot(texture(image, texturePlace), channel), 0.01, 0.99), 0.5)) * tint;
    colour = vec4(finish(c.rgb * c.rgb * lightOn(normalize(normal), paint.a, sunHere()), haze), c.a);
}
