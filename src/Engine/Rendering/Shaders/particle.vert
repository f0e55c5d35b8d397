// Small pictures that face whoever looks, or lie on the ground.
#include "frame.glsl"
#include "light.glsl"
layout(location = 0) in vec3 inPosition;
layout(location = 3) in vec2 inTexture;
layout(location = 7) in vec4 placeSize;
layout(location = 8) in vec4 tint;
layout(location = 9) in vec4 angleWidth;

uniform vec3 right;
uniform vec3 up;
uniform vec3 cell; // left, bottom, size
uniform float shine;

out vec2 texturePlace;
out vec4 light;
out float haze;

void main()
{
    float s = sin(angleWidth.x);
    float c = cos(angleWidth.x);
    vec2 corner = vec2(inPosition.x * angleWidth.y, inPosition.y) * placeSize.w;
    vec3 place = placeSize.xyz + right * (corner.x * c + corner.y * s) + up * (corner.y * c - corner.x * s);
    texturePlace = cell.xy + inTexture * cell.z;
    vec3 day = sqrt(lightOn(vec3(0.0, 1.0, 0.0), 1.0, 0.8));
    light = vec4(tint.rgb * mix(day, vec3(1.0), shine), tint.a);
    haze = hazeAt(place);
    gl_Position = viewProjection * vec4(place, 1.0);
}
