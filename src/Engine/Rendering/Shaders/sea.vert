#include "frame.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 3) in vec2 inTexture;
out vec3 place;
out vec2 depthSeaward;
out float haze;

void main()
{
    // The whole edge runs up the sand and back.
    float swell = 0.07 + 0.07 * sin(time * 0.57 + inPosition.x * 0.06) + 0.02 * sin(time * 0.9 - inPosition.x * 0.23);
    place = inPosition + vec3(0.0, swell, 0.0);
    depthSeaward = inTexture + vec2(swell, 0.0);
    haze = hazeAt(place) * 0.45; // or there would be no horizon
    gl_Position = viewProjection * vec4(place, 1.0);
}
