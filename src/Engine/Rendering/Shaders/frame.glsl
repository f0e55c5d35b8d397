// What holds for one whole picture: camera, light, haze, time.
uniform mat4 viewProjection;
uniform vec3 cameraPosition;
uniform vec3 sunDirection;
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 groundLight;
uniform vec3 hazeColour;
uniform vec3 hazeDepth; // begins at, thickens by, hides at most
uniform float time;
uniform float night; // 0 by day, 1 when lamps are lit
uniform mat4 fixedSun;

float hazeAt(vec3 place)
{
    float far = max(length(place - cameraPosition) - hazeDepth.x, 0.0);
    return min(1.0 - exp(-far * hazeDepth.y), hazeDepth.z);
}
