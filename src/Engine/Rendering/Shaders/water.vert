#include "frame.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 2) in vec3 inRest;
layout(location = 3) in vec2 inTexture;
layout(location = 4) in vec4 inPaint;
out vec3 place;
out vec3 waves;
out float depth;
out float presence;
out float haze;

void main()
{
    place = inPosition;
    waves = inRest;
    depth = inTexture.x;
    presence = inPaint.a;
    haze = hazeAt(place);
    gl_Position = viewProjection * vec4(place, 1.0);
}
