#include "frame.glsl"
#include "light.glsl"
layout(location = 0) in vec3 inPosition; // from -1 to 1
layout(location = 7) in vec4 middleLit;
layout(location = 8) in vec4 right;
layout(location = 9) in vec4 up;
layout(location = 10) in vec4 inColour;
layout(location = 11) in vec4 region;

out vec4 tint;
out vec2 texturePlace;
out float haze;

void main()
{
    vec3 place = middleLit.xyz + right.xyz * inPosition.x + up.xyz * inPosition.y;
    vec3 light = middleLit.w > 0.5 ? sqrt(lightOn(vec3(0.0, 1.0, 0.0), 1.0, 1.0)) : vec3(1.0);
    tint = inColour * vec4(light, 1.0);
    texturePlace = region.xy + (inPosition.xy * 0.5 + 0.5) * region.zw;
    haze = hazeAt(place) * middleLit.w;
    gl_Position = viewProjection * vec4(place, 1.0);
}
