#include "frame.glsl"
#include "lamps.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec3 inRest;
layout(location = 3) in vec2 inTexture;
layout(location = 4) in vec4 inPaint;
layout(location = 7) in vec4 placeX;
layout(location = 8) in vec4 placeY;
layout(location = 9) in vec4 placeZ;

out vec3 normal;
out vec3 rest;
out vec3 place;
out vec2 texturePlace;
out vec4 paint;
out vec3 sunPlace;
out float height;
out float haze;

// Worked out only where the fragment shader reads them.
out vec3 lampLight;
out vec3 lampSum;
out vec3 lampSide;

void main()
{
    vec4 point = vec4(inPosition, 1.0);
    place = vec3(dot(point, placeX), dot(point, placeY), dot(point, placeZ));
    normal = vec3(dot(inNormal, placeX.xyz), dot(inNormal, placeY.xyz), dot(inNormal, placeZ.xyz));
    rest = inRest;
    texturePlace = inTexture;
    paint = inPaint;
    sunPlace = underSun(place, normalize(normal));
    height = place.y;
    haze = hazeAt(place);
    lampLight = lampsOn(place, normalize(normal));
    lampSum = lampsAround(place, lampSide);
    gl_Position = viewProjection * vec4(place, 1.0);
}
