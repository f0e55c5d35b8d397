// Finds hard edges by their brightness and mixes along them. Green stands for brightness: it is most of it, and one number to read.
in vec2 seen;
out vec4 colour;
uniform sampler2D image;
uniform vec2 pixel; // its size in the image
uniform vec2 part; // of the image that was drawn

// Without a graphics card a whole pixel is read five times as fast as one between pixels, and no branch saves a read.
vec3 pixelAt(vec2 place)
{
    return texelFetch(image, ivec2(place), 0).rgb;
}

void main()
{
    vec2 last = part / pixel - 1.5;
    vec2 here = clamp((seen * 0.5 + 0.5) * part / pixel, vec2(1.5), last);
    float m = pixelAt(here).g;
    float nw = pixelAt(here + vec2(-1.0, 1.0)).g;
    float ne = pixelAt(here + vec2(1.0, 1.0)).g;
    float sw = pixelAt(here + vec2(-1.0, -1.0)).g;
    float se = pixelAt(here + vec2(1.0, -1.0)).g;
    float least = min(m, min(min(nw, ne), min(sw, se)));
    float most = max(m, max(max(nw, ne), max(sw, se)));
    bool isEdge = most - least >= max(0.04, most * 0.10);

    vec2 way = vec2(sw + se - nw - ne, nw + sw - ne - se);
    float shorten = 1.0 / (min(abs(way.x), abs(way.y)) + max((nw + ne + sw + se) * 0.03, 0.008));
    way = isEdge ? clamp(way * shorten, -8.0, 8.0) : vec2(0.0);
    vec2 near = way * 0.15 + clamp(way, -1.0, 1.0) * 0.15;
    vec3 close = 0.5 * (textureLod(image, (here - near) * pixel, 0.0).rgb + textureLod(image, (here + near) * pixel, 0.0).rgb);
    vec3 wide = close * 0.5 + 0.25 * (pixelAt(clamp(here - way * 0.5, vec2(0.0), last)) + pixelAt(clamp(here + way * 0.5, vec2(0.0), last)));
    colour = vec4(isEdge && wide.g >= least && wide.g <= most ? wide : close, 1.0);
}
