// Shows a shape where something else hides it. What is less than "clearance" in front of it, as its own parts are, hides nothing.
#include "surface.glsl"
#include "depth.glsl"
uniform vec4 tint;

void main()
{
    float hidden = smoothstep(clearance, clearance + 0.3, -gapToSolid());
    colour = vec4(tint.rgb, tint.a * hidden * mix(0.6, 1.0, sqrt(rimOf(normalize(normal)))));
}
