// Gives a finished picture another mood.
in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 part; // of the image that was drawn
uniform vec4 tint;
uniform float saturation;
uniform float contrast;
uniform float vignette; // how much darker the corners are

void main()
{
    vec4 c = texture(image, (seen * 0.5 + 0.5) * part);
    vec3 graded = mix(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.rgb, saturation);
    graded = mix(vec3(0.5 * c.a), graded, contrast) * tint.rgb;
    colour = vec4(graded * (1.0 - vignette * smoothstep(0.5, 2.0, dot(seen, seen))), c.a);
}
