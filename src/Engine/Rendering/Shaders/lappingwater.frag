// Water that also foams round whatever stands in it.
#define LAPS
#include "depth.glsl"
#include "water.frag"
