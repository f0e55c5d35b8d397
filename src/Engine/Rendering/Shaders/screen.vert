layout(location = 0) in vec3 inPosition;
out vec2 seen; // from -1 to 1

void main()
{
    seen = inPosition.xy;
    gl_Position = vec4(inPosition.xy, 0.99999, 1.0);
}
