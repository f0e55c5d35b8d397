// Horizon to zenith, sun or moon, stars, and two layers of drifting clouds.
in vec2 seen;
out vec4 colour;
uniform mat4 toWorld;
uniform vec3 cameraPosition;
uniform vec3 sunDirection;
uniform vec3 zenith;
uniform vec3 horizon;
uniform vec3 glow;
uniform vec3 cloudLight;
uniform vec3 cloudShade;
uniform float night;
uniform float time;
uniform sampler2D noise;
uniform vec3 hazeColour;
uniform vec3 skyLight;
uniform vec3 sunLight;
uniform vec4 ridges[5]; // foot, height, peaks, haze
uniform sampler2D crests; // how much of its height each ridge has, all round
uniform vec4 hills; // their colour, and how far they sink to the south

vec3 starsAt(vec3 way)
{
    vec2 place = way.xz / (way.y + 0.35) * 38.0;
    vec2 cell = floor(place);
    float chance = fract(sin(dot(cell, vec2(12.99, 78.23))) * 43758.5);
    vec2 offset = vec2(fract(chance * 17.0), fract(chance * 61.0)) * 0.6 - 0.3;
    float size = 0.085 * fract(chance * 91.0) + 0.04;
    return vec3(0.9, 0.92, 1.0) * step(0.80, chance) * smoothstep(size, 0.0, length(fract(place) - 0.5 - offset)) * smoothstep(0.03, 0.16, way.y);
}

vec3 behindRidge(vec3 sky, vec3 hill, vec4 ridge, float share, float height)
{
    float below = ridge.x + ridge.y * share - height;
    return mix(sky, mix(hill, hazeColour, min(ridge.w + 1.3 * min(below, 0.09), 1.0)), smoothstep(-0.0015, 0.0015, below));
}

// Ridges of hills stand behind everything, each paler than the one before.
vec3 withHills(vec3 sky, vec3 way)
{
    float around = atan(way.x, way.z) / 6.2831853;
    vec4 shares = texture(crests, vec2(around, 0.25));
    vec3 hill = hills.rgb * sqrt(skyLight + sunLight * 0.55);
    float height = way.y + hills.a * smoothstep(0.25, -0.45, way.z);
    sky = behindRidge(sky, hill, ridges[0], shares.r, height);
    sky = behindRidge(sky, hill, ridges[1], shares.g, height);
    sky = behindRidge(sky, hill, ridges[2], shares.b, height);
    sky = behindRidge(sky, hill, ridges[3], shares.a, height);
    return behindRidge(sky, hill, ridges[4], texture(crests, vec2(around, 0.75)).r, height);
}

void main()
{
    vec4 far = toWorld * vec4(seen, 1.0, 1.0);
    vec3 way = normalize(far.xyz / far.w - cameraPosition);
    float height = clamp(way.y, 0.0, 1.0);
    vec3 sky = mix(horizon, zenith, 1.0 - pow(1.0 - height, 3.2));
    float near = max(dot(way, sunDirection), 0.0);
    sky += glow * (pow(near, 6.0) * 0.28 + pow(near, 60.0) * 0.35);
    vec3 disc = mix(vec3(1.0, 0.97, 0.86), vec3(0.98, 0.96, 0.88), night);
    sky = mix(sky, disc, smoothstep(mix(0.9987, 0.99905, night), 0.9992, near));
#ifdef NIGHT
    sky += starsAt(way) * night;
#endif

    if (way.y > 0.015)
    {
        vec2 place = way.xz / (way.y + 0.22) * 0.16;
        vec2 drift = vec2(time * 0.0012, 0.0);
        float coarse = texture(noise, place + drift).z * 0.56;
        float fine = texture(noise, place * 3.3 + drift * 1.6 + 0.3).y * 0.30 + texture(noise, place * 9.1 - drift).y * 0.14;
        float towardsSun = texture(noise, place + drift + sunDirection.xz * 0.020 + vec2(0.0, 0.010)).z * 0.56 + fine * 0.55 + 0.10;
        float cover = smoothstep(0.58, 0.72, coarse + fine) * smoothstep(0.015, 0.20, way.y);
        float lit = clamp((coarse + fine - towardsSun) * 2.2 + 0.62, 0.0, 1.0);
        sky = mix(sky, mix(cloudShade, cloudLight, lit), cover * 0.88);
    }

    colour = vec4(withHills(sky, way), 1.0);
}
