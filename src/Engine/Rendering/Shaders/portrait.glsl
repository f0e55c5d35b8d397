// What all pictures of plants share. Those that stand turn to the camera about their upright axis.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 3) in vec2 inTexture;
layout(location = 7) in vec4 footSize;
layout(location = 8) in vec4 turnLean;
layout(location = 9) in vec4 tintChance;

out vec4 lightHaze;
out vec2 texturePlace;
out float height;

vec3 away()
{
    return normalize(vec3(footSize.x - cameraPosition.x, 0.0, footSize.z - cameraPosition.z));
}

vec3 facing(vec2 place)
{
    return vec3(away().z * place.x, place.y, -away().x * place.x);
}

void show(vec3 place, vec3 normal, float sun)
{
    height = place.y;
    sun *= clearAt(footSize.xz);
    lightHaze = vec4(tintChance.rgb * sqrt(lightOn(normal, 1.0, sun) + lampsOn(place, normal)), hazeAt(place));
    texturePlace = inTexture;
    gl_Position = viewProjection * vec4(place, 1.0);
}

void stand(float size, vec3 normal, float sun)
{
    show(footSize.xyz + facing(inPosition.xy) * size, normal, sun);
}
