uniform sampler2D sceneDepth;
uniform vec4 depthRule; // how the camera turns distances into depths

float distanceOf(float depth)
{
    float seen = depth * 2.0 - 1.0;
    return (depthRule.z - seen * depthRule.w) / (seen * depthRule.y - depthRule.x);
}

// Metres from this fragment to the solid thing seen here; below 0 when that stands in front of it.
float gapToSolid()
{
    return distanceOf(texelFetch(sceneDepth, ivec2(gl_FragCoord.xy), 0).r) - distanceOf(gl_FragCoord.z);
}
