// A tree or a bush dissolves where it comes so near to the rider's camera that it would fill the picture, and where it stands before the rider.
in vec3 light;
in vec3 fromCamera;
out vec4 colour;

uniform float clearance; // in metres, for people and animals
uniform vec3 toLookedAt; // from the camera

bool hidesWhoIsLookedAt(float grain)
{
    float share = dot(fromCamera, toLookedAt) / max(dot(toLookedAt, toLookedAt), 0.01); // of the way there
    return share < 0.9 - 0.15 * grain && distance(fromCamera, toLookedAt * share) < clearance * share * (1.1 + 1.2 * grain);
}

void main()
{
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.754878, 0.569840)));
    if (length(fromCamera) < clearance * (1.5 + 0.8 * grain) || hidesWhoIsLookedAt(grain))
        discard;

    colour = vec4(light, 1.0);
}
