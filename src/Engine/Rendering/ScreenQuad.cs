using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>One triangle that covers everything, for shaders that work on whole pictures.</summary>
internal static class ScreenQuad
{
    private static readonly GpuMesh Mesh = new(new MeshData(
        [At(-1, -1), At(-1, 3), At(3, -1)], []));

    public static void Draw()
    {
        Rlgl.DisableBackfaceCulling();
        Mesh.Draw();
    }

    private static MeshVertex At(float x, float y) => new() { Position = new Vector3(x, y, 0) };
}
