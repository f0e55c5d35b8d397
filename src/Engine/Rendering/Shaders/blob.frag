// A soft dark spot on the ground under whoever stands there.
uniform float _Strength;
uniform float _BlurScale;
uniform float _Fade;
in vec2 texturePlace;
in float haze;
out vec4 colour;

void main()
{
    float far = length(texturePlace * 2.0 - 1.0);
    float soft = 1.0 - smoothstep(1.0 - clamp(_BlurScale, 0.01, 1.0), 1.0, far);
    colour = vec4(0.08, 0.07, 0.10, soft * _Strength * _Fade * (1.0 - haze) * 0.62);
}
