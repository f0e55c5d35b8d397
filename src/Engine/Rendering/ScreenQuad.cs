using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>One triangle that covers everything, for shaders that work on whole render targets.</summary>
internal static class ScreenQuad
{
    private static readonly GpuMesh Mesh = new(new MeshData(
        [At(-1, -1), At(-1, 3), At(3, -1)], []));

    public static void Draw()
    {
        Rlgl.DisableBackfaceCulling();
        Mesh.Draw();
    }

    /// <summary>Draws a render target over everything through a shader that reads "image" and the size of its "pixel".</summary>
    public static void Draw(Texture image, string shader, Action<ShaderProgram> prepare)
    {
        var program = ShaderProgram.Of("screen", shader);
        program.Use();
        program.Set("image", 0, image.Id);
        program.Set("pixel", new Vector2(1f / image.Width, 1f / image.Height));
        prepare(program);
        Draw();
    }

    private static MeshVertex At(float x, float y) => new() { Position = new Vector3(x, y, 0) };
}
