// What holds for one whole picture: camera, light, haze, time.
uniform mat4 viewProjection;
uniform vec3 cameraPosition;
uniform vec3 sunDirection;
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 groundLight;
uniform vec3 hazeColour;
uniform vec3 hazeDepth; // begins at, thickens by, hides at most
uniform float time;
uniform float night; // 0 by day, 1 when lamps are lit
uniform mat4 fixedSun;
uniform vec2 shadowHeights; // the lowest that the pictures of the shadows hold, and 1 / their span
uniform float cloudShadows;

// Where a surface lies in the picture of the fixed shadows, and how high; a little outside itself, or it would shade itself.
vec3 underSun(vec3 place, vec3 normal)
{
    vec3 outside = place + normal * 0.22;

    // On a wall that the sun grazes, the picture's pixels would stretch into long teeth: the eaves right above it throw no shadow there.
    float eaves = max(1.0 - normal.y * normal.y, 0.0) * 0.35 * sunDirection.y / max(dot(normal, sunDirection), 0.14);
    return vec3((fixedSun * vec4(outside, 1.0)).xy * 0.5 + 0.5, (outside.y + eaves - shadowHeights.x) * shadowHeights.y);
}

// How much of the sun the passing clouds let through.
float clearAt(vec2 place)
{
    vec3 waves = abs(fract(vec3(place.x * 0.011 + place.y * 0.004, place.y * 0.013, place.x * 0.019 - place.y * 0.009) - time * vec3(0.09, 0.02, 0.13)) - 0.5);
    return 1.0 - cloudShadows * smoothstep(0.76, 0.92, waves.x + waves.y + waves.z);
}

float hazeAt(vec3 place)
{
    float far = max(length(place - cameraPosition) - hazeDepth.x, 0.0);
    return min(1.0 - exp(-far * hazeDepth.y), hazeDepth.z);
}
