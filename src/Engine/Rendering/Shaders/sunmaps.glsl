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

// How much of the sun reaches something that stands up: only what is higher shades it.
float sunOn(vec3 under)
{
    vec4 shadow = textureLod(fixedShadow, under.xy, 0.0);
    float above = (shadow.g + shadow.b + shadow.a) / (3.0 * max(shadow.r, 0.02)) - under.z;
    return 1.0 - shadow.r * smoothstep(0.003, 0.012, above);
}
