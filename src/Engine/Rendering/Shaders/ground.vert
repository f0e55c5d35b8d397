// The ground is gentle and covers most of the picture, so light falls on its corners.
#include "frame.glsl"
#include "light.glsl"
#include "lamps.glsl"
#include "sunmaps.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
out vec4 shadeHaze; // the light without the sun, and the haze
out vec4 placeSunNear; // x and z, how much it faces the sun, how much of its fine pattern is seen
out vec4 sunPlaces;

void main()
{
    shadeHaze = vec4(lightOn(inNormal, 1.0, 0.0) + lampsOn(inPosition, inNormal), hazeAt(inPosition));
    placeSunNear = vec4(inPosition.xz, towardsSun(inNormal) * clearAt(inPosition.xz), smoothstep(40.0, 8.0, length(inPosition - cameraPosition)));
    sunPlaces = seenFromSun(inPosition);
    gl_Position = viewProjection * vec4(inPosition, 1.0);
}
