// Lanterns and hearths light what is near them by night.
const int MOST_LAMPS = 12;
uniform vec4 lamps[MOST_LAMPS]; // place, and 1 / reach squared
uniform vec4 lampLights[MOST_LAMPS];
uniform float lampCount;

vec3 lampsOn(vec3 place, vec3 normal)
{
#ifdef NIGHT
    vec3 light = vec3(0.0);
    for (int index = 0; index < int(lampCount); index++)
    {
        vec3 way = lamps[index].xyz - place;
        float far = dot(way, way);
        float near = max(1.0 - far * lamps[index].w, 0.0);
        light += lampLights[index].rgb * (near * near * (0.25 + 0.75 * max(dot(normal, way * inversesqrt(far)), 0.0)));
    }

    return light * (night / max(1.0, dot(light, vec3(0.4))));
#else
    return vec3(0.0);
#endif
}
