// What every fragment shader of a lit model begins with.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
in vec3 normal;
in vec3 rest;
in vec3 place;
in vec2 texturePlace;
in vec4 paint;
in vec3 sunPlace;
in float haze;
out vec4 colour;

uniform sampler2D noise; // dapples, clouds, blotches, grain
#include "sunmaps.glsl"

float sunHere()
{
#ifdef LIES_LOW
    return sunAt(seenFromSun(place));
#else
    return sunOn(sunPlace);
#endif
}

// What lies low fills much of the picture and is near many lamps: as on the ground, their light falls on its corners.
#ifdef LIES_LOW
in vec3 lampLight;
#define lampsOn(place, normal) lampLight
#endif

// Whoever comes so near to the rider's camera that they would fill the picture dissolves, as trees do.
uniform float clearance; // in metres
#ifdef POSED
void keepClear()
{
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.754878, 0.569840)));
    if (distance(place, cameraPosition) < clearance * (0.75 + 0.25 * grain))
        discard;
}
#else
#define keepClear()
#endif

float rimOf(vec3 n)
{
    return pow(1.0 - clamp(dot(n, normalize(cameraPosition - place)), 0.0, 1.0), 3.0);
}

float shineOf(vec3 n, float hardness)
{
    return pow(max(dot(n, normalize(normalize(cameraPosition - place) + sunDirection)), 0.0), hardness);
}
