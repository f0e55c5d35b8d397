#include "frame.glsl"
#include "bones.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec3 inRest;
layout(location = 3) in vec2 inTexture;
layout(location = 4) in vec4 inPaint;
layout(location = 5) in vec4 inBones;
layout(location = 6) in vec4 inWeights;

uniform float sway; // how far loose ends move: 0 for skin, 1 for hair

out vec3 normal;
out vec3 rest;
out vec3 place;
out vec2 texturePlace;
out vec4 paint;
out vec3 sunPlace;
out float height;
out float haze;

void main()
{
    pose(inPosition, inNormal, inBones, inWeights, place, normal);
    if (sway > 0.0)
    {
        float loose = inTexture.y * inTexture.y * sway;
        float phase = inRest.z * 5.0 + inRest.x * 3.0;
        place.xz += vec2(0.016 * sin(time * 1.9 + phase * 1.3), 0.014 * sin(time * 2.3 + phase)) * loose;
    }

    rest = inRest;
    texturePlace = inTexture;
    paint = inPaint;
    sunPlace = underSun(place, vec3(0.0));
    height = place.y;
    haze = hazeAt(place);
    gl_Position = viewProjection * vec4(place, 1.0);
}
