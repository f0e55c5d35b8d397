using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The surface of a sea: rows that follow its shore, ever wider apart towards the horizon. Texture holds depth and distance from the shore.</summary>
internal sealed class SeaMesh
{
    private const float Horizon = 620;
    private const float ColumnWidth = 4;

    private static readonly float[] Rows = [-6, -3, 0, 3, 6, 10, 15, 22, 32, 48, 72, 110, 170, 280, Horizon];

    private readonly Sea _sea;
    private readonly Frontier _shore;
    private readonly GpuMesh _mesh;

    public SeaMesh(Sea sea, Frontier shore, HeightField heights)
    {
        (_sea, _shore) = (sea, shore);
        var near = Enumerable.Range(0, (int)((heights.End.X - heights.Origin.X) / ColumnWidth) + 1).Select(column => heights.Origin.X + (column * ColumnWidth));
        float[] columns = [-Horizon, .. near, Horizon];
        var vertices = Rows.SelectMany(_ => columns, (seaward, x) => new MeshVertex
        {
            Position = new Vector3(x, sea.Level, shore.ZAt(x) - seaward),
            Texture = new Vector2(-shore.NorthOf(x, shore.ZAt(x) - seaward) * sea.Slope, seaward),
        });
        var indices =
            from row in Enumerable.Range(0, Rows.Length - 1)
            from column in Enumerable.Range(0, columns.Length - 1)
            from step in (int[])[0, 1, columns.Length, 1, columns.Length + 1, columns.Length]
            select (ushort)((row * columns.Length) + column + step);
        _mesh = new GpuMesh(new MeshData([.. vertices], [.. indices]));
    }

    /// <summary>How high the water stands there now, as "sea.vert" moves it; null where no wave reaches.</summary>
    public float? SurfaceAt(float x, float z)
    {
        if (_shore.NorthOf(x, z) > -Rows[0])
        {
            return null;
        }

        var time = (float)(Clock.Time % PaintPass.Hour);
        return _sea.Level + 0.07f + (0.07f * MathF.Sin((time * 0.57f) + (x * 0.06f))) + (0.02f * MathF.Sin((time * 0.9f) - (x * 0.23f)));
    }

    public void Release() => _mesh.Release();

    public void Paint(PaintPass pass)
    {
        WaterMesh.Use(pass, "sea", pass.KnowsDepth ? "lappingsea" : "sea");
        pass.PaintLand(_mesh);
    }
}
