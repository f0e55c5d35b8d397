// Trees, bushes, stones, grass and flowers; light falls on corners, not on pixels.
// Paint: red, green, blue, openness. Texture: how far the wind moves it, how much of the plant's own tint it takes.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
#include "sunmaps.glsl"
#include "growing.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 3) in vec2 inTexture;
layout(location = 4) in vec4 inPaint;
layout(location = 7) in vec4 footSize;
layout(location = 8) in vec4 turnLean;
layout(location = 9) in vec4 tintChance;

uniform float wind;
uniform float translucency;
uniform float groundNormal; // grass is lit as the ground it stands on
uniform vec4 GlobalWindAmount;
uniform vec4 GlobalWindSpeed;
uniform vec4 GlobalWindDirection;

out vec3 light;

vec3 turned(vec3 v)
{
    return vec3(v.x * turnLean.x + v.z * turnLean.y, v.y, v.z * turnLean.x - v.x * turnLean.y);
}

void main()
{
    float size = sizeOf(footSize, tintChance.w);
    float sun = range > 0.0 ? sunAt(footSize.xyz + vec3(0.0, 0.1, 0.0)) : 1.0;
    vec3 place = turned(inPosition * size) + footSize.xyz;
    vec3 normal = groundNormal > 0.5 ? normalize(vec3(turnLean.z, 1.0, turnLean.w)) : turned(inNormal);
    float phase = footSize.x * 0.9 + footSize.z * 0.7;
    float breeze = time * GlobalWindSpeed.x;
    float loose = inTexture.x * inTexture.x * wind * GlobalWindAmount.x;
    place.xz += (vec2(0.6 * cos(breeze * 1.3 + phase), sin(breeze * 1.7 + phase) + 0.4 * sin(breeze * 4.3 + phase * 2.0 + inPosition.y * 3.0)) + vec2(sin(radians(GlobalWindDirection.x)), cos(radians(GlobalWindDirection.x))) * 0.6) * loose;

    vec3 c = inPaint.rgb * mix(vec3(1.0), tintChance.rgb, inTexture.y);
    vec3 lit = lightOn(normal, inPaint.a, sun) + lampsOn(place, normal);
    lit += sunLight * (translucency * sun * inPaint.a * pow(max(dot(normalize(place - cameraPosition), sunDirection), 0.0), 3.0));
    light = mix(sqrt(c * c * lit), hazeColour, hazeAt(place));
    gl_Position = viewProjection * vec4(place, 1.0);
}
