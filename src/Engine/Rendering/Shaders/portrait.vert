// A plant's picture, turned to the camera about its upright axis and lit as if it were round.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
#include "sunmaps.glsl"
#include "growing.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 3) in vec2 inTexture;
layout(location = 7) in vec4 footSize;
layout(location = 8) in vec4 turnLean;
layout(location = 9) in vec4 tintChance;

out vec3 light;
out vec3 tint;
out vec2 texturePlace;
out float haze;

void main()
{
    vec2 away = normalize(footSize.xz - cameraPosition.xz);
    vec3 right = vec3(away.y, 0.0, -away.x);
    vec3 place = footSize.xyz + (right * inPosition.x + vec3(0.0, inPosition.y, 0.0)) * sizeOf(footSize, tintChance.w);
    vec3 normal = normalize(right * inNormal.x + vec3(0.0, inNormal.y, 0.0) - vec3(away.x, 0.0, away.y) * 0.7);
    float sun = 1.0;
    if (range > 0.0)
    {
        normal = normalize(vec3(turnLean.z, 1.0, turnLean.w));
        sun = sunAt(footSize.xyz + vec3(0.0, 0.1, 0.0));
    }

    light = sqrt(lightOn(normal, 1.0, sun) + lampsOn(place, normal));
    tint = tintChance.rgb;
    texturePlace = inTexture;
    haze = hazeAt(place);
    gl_Position = viewProjection * vec4(place, 1.0);
}
