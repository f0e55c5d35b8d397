// What all plants share that are meshes; light falls on their corners, not on pixels.
// Paint: red, green, blue, openness. Texture: how far the wind moves it, how much of the plant's own tint it takes.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 3) in vec2 inTexture;
layout(location = 4) in vec4 inPaint;
layout(location = 7) in vec4 footSize;
layout(location = 8) in vec4 turnLean;
layout(location = 9) in vec4 tintChance;

uniform float wind;
uniform float translucency;
uniform vec4 GlobalWindAmount;
uniform vec4 GlobalWindSpeed;
uniform vec4 GlobalWindDirection;

out vec3 light;
out float height;

vec3 turned(vec3 v)
{
    return vec3(v.x * turnLean.x + v.z * turnLean.y, v.y, v.z * turnLean.x - v.x * turnLean.y);
}

// Near enough to a sine for leaves, and much quicker; one wave is 1 long.
vec3 waves(vec3 along)
{
    vec3 x = fract(along) * 2.0 - 1.0;
    return 4.0 * x * (abs(x) - 1.0);
}

void grow(float size, vec3 normal, float sun)
{
    vec3 place = turned(inPosition * size) + footSize.xyz;
    float phase = footSize.x * 0.143 + footSize.z * 0.111;
    vec3 sway = waves(time * GlobalWindSpeed.x * vec3(0.207, 0.271, 0.684) + vec3(phase + 0.25, phase, phase * 2.0 + inPosition.y * 0.48));
    vec2 lean = waves(vec3(GlobalWindDirection.x / 360.0) + vec3(0.0, 0.25, 0.0)).xy;
    place.xz += (vec2(0.6 * sway.x, sway.y + 0.4 * sway.z) + lean * 0.6) * (inTexture.x * inTexture.x * wind * GlobalWindAmount.x);

    height = place.y;
    sun *= clearAt(footSize.xz);
    vec3 c = inPaint.rgb * mix(vec3(1.0), tintChance.rgb, inTexture.y);
    float against = max(dot(normalize(place - cameraPosition), sunDirection), 0.0);
    vec3 lit = lightOn(normal, inPaint.a, sun) + lampsOn(place, normal) + sunLight * (translucency * sun * inPaint.a * against * against * against);
    light = mix(c * sqrt(lit), hazeColour, hazeAt(place));
    gl_Position = viewProjection * vec4(place, 1.0);
}
