#include "frame.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
out vec3 normal;
out vec3 place;
out float haze;

void main()
{
    normal = inNormal;
    place = inPosition;
    haze = hazeAt(place);
    gl_Position = viewProjection * vec4(place, 1.0);
}
