uniform sampler2D fixedShadow;
uniform sampler2D movingShadow;
uniform mat4 movingSun;

// How much of the sun reaches a place on the ground: the fine picture near the camera, the wide one beyond it.
float sunAt(vec3 place)
{
    vec2 near = (movingSun * vec4(place, 1.0)).xy;
    float edge = max(abs(near.x), abs(near.y));
    if (edge < 0.96)
        return 1.0 - textureLod(movingShadow, near * 0.5 + 0.5, 0.0).r;

    vec2 far = (fixedSun * vec4(place, 1.0)).xy;
    return max(abs(far.x), abs(far.y)) < 0.99 ? 1.0 - textureLod(fixedShadow, far * 0.5 + 0.5, 0.0).r : 1.0;
}
