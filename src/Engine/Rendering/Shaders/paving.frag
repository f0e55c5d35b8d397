// Painted, and shaded as the ground that it lies on.
#define LIES_LOW
#include "painted.frag"
