// Sea that also foams round whatever stands in it.
#define LAPS
#include "depth.glsl"
#include "sea.frag"
