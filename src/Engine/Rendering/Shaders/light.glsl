float towardsSun(vec3 normal)
{
    return smoothstep(-0.30, 0.95, dot(normal, sunDirection));
}

// Colours are squared before light falls on them, and the root is taken after.
vec3 lightOn(vec3 normal, float openness, float sun)
{
    return mix(groundLight, skyLight, normal.y * 0.5 + 0.5) * openness + sunLight * (towardsSun(normal) * mix(0.6, 1.0, openness) * sun);
}

vec3 finish(vec3 lit, float haze)
{
    return mix(sqrt(lit), hazeColour, haze);
}
