uniform sampler2D fixedShadow;
uniform sampler2D movingShadow;
uniform mat4 movingSun;

// Where a place lies in the two pictures of the shadows.
vec4 seenFromSun(vec3 place)
{
    return vec4((fixedSun * vec4(place, 1.0)).xy, (movingSun * vec4(place, 1.0)).xy) * 0.5 + 0.5;
}

// How much of the sun reaches a place on the ground. Both pictures have a clear rim, which stands for all beyond it.
float sunAt(vec4 seen)
{
    return 1.0 - max(textureLod(fixedShadow, seen.xy, 0.0).r, textureLod(movingShadow, seen.zw, 0.0).r);
}
