// Squares drawn over the ground, as bright by night as by day: fine lines, and between them "fill" of the colour.
#include "surface.glsl"
uniform vec4 _SquareColor;
uniform float rows;
uniform float columns;
uniform float fill;

void main()
{
    vec2 cells = texturePlace * vec2(rows, columns);
    vec2 pixelsToEdge = (0.5 - abs(fract(cells) - 0.5)) / fwidth(cells);
    float line = 1.0 - smoothstep(0.3, 1.3, min(pixelsToEdge.x, pixelsToEdge.y));
    colour = vec4(_SquareColor.rgb, _SquareColor.a * mix(fill, 1.0, line));
}
