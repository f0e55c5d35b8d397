// A tree or a bush dissolves where it comes so near to the rider's camera that it would fill the picture.
in vec3 light;
in float metres;
out vec4 colour;

uniform float clearance; // in metres, for people and animals

void main()
{
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.754878, 0.569840)));
    if (metres < clearance * (1.5 + 0.33 * grain))
        discard;

    colour = vec4(light, 1.0);
}
