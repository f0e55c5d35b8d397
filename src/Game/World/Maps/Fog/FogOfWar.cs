namespace Bramblemane.Game;

/// <summary>
/// The sheet of tiles that one picture spans. Beside a hole the tiles overlap at any angle, like torn paper; elsewhere nobody
/// could tell them apart, and each run of them is one strip.
/// </summary>
public sealed class FogOfWar : Component
{
    private const float TornHalfSize = 0.75f;

    /// <summary>A quick drag must not show what lies beyond the sheet.</summary>
    private const int Overhang = 12;

    [Authored]
    [Required]
    private MeshRenderer _sheet = null!;

    /// <summary>Shows the torn tiles once more, a little larger, below the sheet.</summary>
    [Authored]
    [Required]
    private MeshRenderer _rim = null!;

    [Authored]
    private float _rimWidth = 0.28f;

    public bool IsShown => SceneObject.ActiveSelf;

    /// <summary>The middle of the grid comes to lie on the object.</summary>
    public void Draw(Vector2 gridSize, IReadOnlySet<(int Column, int Row)> quadsToHide)
    {
        List<MeshVertex> sheet = [], rim = [];
        for (var row = -Overhang; row <= gridSize.Y + Overhang; row++)
        {
            var runStart = -Overhang;
            for (var column = -Overhang; column <= gridSize.X + Overhang; column++)
            {
                var isClear = quadsToHide.Contains((column, row));
                var isTorn = !isClear && IsBesideHole(column, row);
                if (isTorn)
                {
                    var angle = Noise.At(column, row) * MathF.Tau;
                    AddTile(sheet, new Vector2(column, row), new Vector2(TornHalfSize), angle, gridSize);
                    AddTile(rim, new Vector2(column, row), new Vector2(TornHalfSize + _rimWidth), angle, gridSize);
                }

                if (isClear || isTorn || column == gridSize.X + Overhang)
                {
                    AddRun(runStart, column - 1, row);
                    runStart = column + 1;
                }
            }
        }

        (_sheet.Mesh, _rim.Mesh) = (new MeshData([.. sheet], []), rim.Count > 0 ? new MeshData([.. rim], []) : null);
        SceneObject.ActiveSelf = true;

        bool IsBesideHole(int column, int row) =>
            quadsToHide.Contains((column - 1, row)) || quadsToHide.Contains((column + 1, row))
            || quadsToHide.Contains((column, row - 1)) || quadsToHide.Contains((column, row + 1));

        void AddRun(int first, int last, int row)
        {
            if (last >= first)
            {
                AddTile(sheet, new Vector2((first + last) / 2f, row), new Vector2(((last - first) / 2f) + TornHalfSize, 0.56f), 0, gridSize);
            }
        }
    }

    public void Clear() => (_sheet.Mesh, _rim.Mesh, SceneObject.ActiveSelf) = (null, null, false);

    private static void AddTile(List<MeshVertex> vertices, Vector2 center, Vector2 halfSize, float angle, Vector2 gridSize)
    {
        ReadOnlySpan<Vector2> corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, -1), new(-1, 1), new(1, 1)];
        foreach (var corner in corners)
        {
            var place = center + Vector2.Transform(corner * halfSize, Matrix3x2.CreateRotation(angle));
            vertices.Add(new MeshVertex
            {
                Position = new Vector3(place.X - (gridSize.X / 2), 0, place.Y - (gridSize.Y / 2)),
                Normal = Vector3.UnitY,
                Texture = place / gridSize,
                Paint = Byte4.FromShares(Vector4.One),
            });
        }
    }
}
