// Lanterns and hearths light what is near them by night.
const int MOST_LAMPS = 12;
uniform vec4 lamps[MOST_LAMPS]; // place, and 1 / reach squared
uniform vec4 lampLights[MOST_LAMPS];
uniform float lampCount;

// How much of a lamp's light comes to a place, and from which side.
float reachOf(int lamp, vec3 place, out vec3 side)
{
    vec3 way = lamps[lamp].xyz - place;
    float far = dot(way, way);
    float near = max(1.0 - far * lamps[lamp].w, 0.0);
    side = way * inversesqrt(far + 0.0001);
    return near * near;
}

float turnedTo(vec3 normal, vec3 side)
{
    return 0.25 + 0.75 * max(dot(normal, side), 0.0);
}

vec3 dimmed(vec3 light)
{
    return light * (night * min(lampCount, 1.0) / max(1.0, dot(light, vec3(0.4))));
}

// The loop asks at its end: without a graphics card, one that asks first is run once more than there are lamps.
vec3 lampsOn(vec3 place, vec3 normal)
{
#ifdef NIGHT
    vec3 light = vec3(0.0);
    int lamp = 0;
    do
    {
        vec3 side;
        float reach = reachOf(lamp, place, side);
        light += lampLights[lamp].rgb * (reach * turnedTo(normal, side));
    }
    while (++lamp < int(lampCount));

    return dimmed(light);
#else
    return vec3(0.0);
#endif
}

// All lamps as one, for a corner whose pixels have normals of their own.
vec3 lampsAround(vec3 place, out vec3 meanSide)
{
    vec3 light = vec3(0.0);
    meanSide = vec3(0.0);
#ifdef NIGHT
    for (int lamp = 0; lamp < int(lampCount); lamp++)
    {
        vec3 side;
        vec3 share = lampLights[lamp].rgb * reachOf(lamp, place, side);
        light += share;
        meanSide += side * dot(share, vec3(1.0));
    }

    meanSide /= dot(light, vec3(1.0)) + 0.0001;
#endif
    return light;
}
