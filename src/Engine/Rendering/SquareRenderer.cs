using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows its material on a square of one metre that stands upright on its object's x and y, and faces back along z.</summary>
public sealed class SquareRenderer : Renderer
{
    private static readonly ModelMesh Square = new(new MeshData([Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(1, 0)], [0, 1, 2, 0, 2, 3]));

    public override Bounds Bounds => ToWorld(Square.Box, Transform.World);

    internal override void Paint(PaintPass pass)
    {
        if (SharedMaterial is { } material)
        {
            pass.Add(Square.Levels[0], material, WorldAt(pass.Blend), Bounds);
        }
    }

    private static MeshVertex Corner(float x, float y) => new()
    {
        Position = new Vector3(x - 0.5f, y - 0.5f, 0),
        Normal = -Vector3.UnitZ,
        Rest = new Vector3(x, y, 0),
        Texture = new Vector2(x, y),
        Paint = Byte4.FromShares(Vector4.One),
    };
}
