uniform vec4 bones[192]; // three rows for each bone
uniform vec4 placeX;
uniform vec4 placeY;
uniform vec4 placeZ;

void pose(vec3 position, vec3 direction, vec4 numbers, vec4 weights, out vec3 place, out vec3 normal)
{
    ivec4 bone = ivec4(numbers + 0.5) * 3;
    vec4 x = bones[bone.x] * weights.x + bones[bone.y] * weights.y + bones[bone.z] * weights.z + bones[bone.w] * weights.w;
    vec4 y = bones[bone.x + 1] * weights.x + bones[bone.y + 1] * weights.y + bones[bone.z + 1] * weights.z + bones[bone.w + 1] * weights.w;
    vec4 z = bones[bone.x + 2] * weights.x + bones[bone.y + 2] * weights.y + bones[bone.z + 2] * weights.z + bones[bone.w + 2] * weights.w;
    vec4 point = vec4(position, 1.0);
    point = vec4(dot(point, x), dot(point, y), dot(point, z), 1.0);
    vec3 posed = vec3(dot(direction, x.xyz), dot(direction, y.xyz), dot(direction, z.xyz));
    place = vec3(dot(point, placeX), dot(point, placeY), dot(point, placeZ));
    normal = vec3(dot(posed, placeX.xyz), dot(posed, placeY.xyz), dot(posed, placeZ.xyz));
}
