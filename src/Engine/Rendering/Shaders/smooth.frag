// Finds hard edges by their brightness and mixes along them. Green stands for brightness: it is most of it, and one number to read.
in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 pixel; // its size in the image
uniform vec2 part; // of the image that was drawn

void main()
{
    vec2 here = clamp((seen * 0.5 + 0.5) * part, 1.5 * pixel, part - 1.5 * pixel);
    vec3 middle = textureLod(image, here, 0.0).rgb;
    float m = middle.g;
    ivec2 at = ivec2(here / pixel);
    float nw = texelFetch(image, at + ivec2(-1, 1), 0).g;
    float ne = texelFetch(image, at + ivec2(1, 1), 0).g;
    float sw = texelFetch(image, at + ivec2(-1, -1), 0).g;
    float se = texelFetch(image, at + ivec2(1, -1), 0).g;
    float least = min(m, min(min(nw, ne), min(sw, se)));
    float most = max(m, max(max(nw, ne), max(sw, se)));
    if (most - least < max(0.04, most * 0.10))
    {
        colour = vec4(middle, 1.0);
        return;
    }

    vec2 way = vec2(sw + se - nw - ne, nw + sw - ne - se);
    float shorten = 1.0 / (min(abs(way.x), abs(way.y)) + max((nw + ne + sw + se) * 0.03, 0.008));
    way = clamp(way * shorten, -8.0, 8.0) * pixel;
    vec3 close = 0.5 * (textureLod(image, here - way * 0.1667, 0.0).rgb + textureLod(image, here + way * 0.1667, 0.0).rgb);
    vec3 wide = close * 0.5 + 0.25 * (textureLod(image, here - way * 0.5, 0.0).rgb + textureLod(image, here + way * 0.5, 0.0).rgb);
    float w = wide.g;
    colour = vec4(w < least || w > most ? close : wide, 1.0);
}
