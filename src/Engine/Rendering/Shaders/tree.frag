// A tree or a bush dissolves where it comes so near to the camera that it would fill the picture.
in vec3 light;
in float metres;
out vec4 colour;

void main()
{
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.754878, 0.569840)));
    if (metres < 2.7 + 0.6 * grain)
        discard;

    colour = vec4(light, 1.0);
}
