// How large a plant stands there now: grass gives way one by one with the distance and shrinks away at its end.
uniform float range;  // 0 for what is always there
uniform vec2 share;   // of tufts that stand at the camera, and at the end of the range

float sizeOf(vec4 footSize, float chance)
{
    if (range <= 0.0)
        return footSize.w;

    float far = length(footSize.xz - cameraPosition.xz) / range;
    return footSize.w * smoothstep(1.0, 0.72, far) * clamp((mix(share.x, share.y, far) - chance) * 8.0, 0.0, 1.0);
}
