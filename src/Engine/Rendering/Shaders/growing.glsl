// How large a tuft stands there now: grass gives way one by one with the distance and shrinks away at its end.
// Right before the camera it shrinks too, or one blade would cross the whole picture.
uniform vec3 thinning; // the share of tufts that stand at the camera and at the end of the range, and the range

float sizeOf(vec4 footSize, float chance)
{
    float metres = length(footSize.xz - cameraPosition.xz);
    float far = metres / thinning.z;
    return footSize.w * smoothstep(1.0, 2.6, metres) * smoothstep(1.0, 0.72, far) * clamp((mix(thinning.x, thinning.y, far) - chance) * 8.0, 0.0, 1.0);
}
