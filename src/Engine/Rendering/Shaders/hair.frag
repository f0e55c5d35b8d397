// Locks. Paint: shade, openness. Texture: across the lock, and from its root (0) to its tip (1).
#include "surface.glsl"
uniform sampler2D ramp;

void main()
{
    keepClear();
    vec3 n = normalize(normal);
    float strands = sin(texturePlace.x * 19.0) * 0.5 + sin(texturePlace.x * 47.0 + texturePlace.y * 2.0) * 0.5;
    vec3 hair = texture(ramp, vec2(clamp(paint.x + strands * 0.075, 0.02, 0.98), 0.5)).rgb;
    hair *= hair;
    float sun = sunHere();
    float towards = dot(n, normalize(normalize(cameraPosition - place) + sunDirection));
    float band = pow(max(1.0 - abs(towards - 0.86) * 3.0, 0.0), 2.0);
    vec3 lit = hair * (lightOn(n, paint.y, sun) + lampsOn(place, n)) + sunLight * hair * band * 0.35 * sun + skyLight * rimOf(n) * 0.10;
    colour = vec4(finish(lit, haze), 1.0);
}
