using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// How tufts give way with the distance: <paramref name="NearShare"/> of them stand at the camera, <paramref name="FarShare"/>
/// at the end of the range. growing.glsl lets each shrink before it goes.
/// </summary>
internal readonly record struct Thinning(float Range, float NearShare, float FarShare)
{
    public float ShareAt(float distance) => distance < Range ? float.Lerp(NearShare, FarShare, distance / Range) : 0;

    public void Apply(ShaderProgram program) => program.Set("thinning", new Vector3(NearShare, FarShare, Range));
}
