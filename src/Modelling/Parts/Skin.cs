namespace Bramblemane.Modelling;

/// <summary>A closed skin around a solid, in several levels of detail.</summary>
public sealed class Skin : Part
{
    /// <summary>How far from the surface the field is asked whether light reaches it.</summary>
    private static readonly float[] OcclusionReach = [0.03f, 0.07f, 0.14f];

    [Required]
    public Solid? Solid;

    /// <summary>What the weights and the shadows are measured on; the solid itself unless it is worn by someone.</summary>
    public Solid? Over;

    /// <summary>The size of the finest detail, in metres.</summary>
    public float Cell = 0.019f;

    /// <summary>How many points each level of detail has.</summary>
    public int[] Points = [2000, 700, 250];

    /// <summary>The distance over which the surface looks smooth.</summary>
    public Ramp Smooth = 0.008f;

    /// <summary>How dark creases and undersides become.</summary>
    public float Shadows = 1;

    /// <summary>The shade before any dab, and how much lighter it is where the surface looks up.</summary>
    public float Shade = 0.6f;

    public float Up = 0.05f;

    public List<Dab> Paint = [];

    public List<Anchor> Anchors = [];

    public override MeshData[] Shape(Rig? rig)
    {
        var solid = Solid!;
        var surface = SurfaceNet.Extract(solid, Cell);
        var levels = new Surface[Points.Length];
        for (var level = 0; level < levels.Length; level++)
        {
            surface = levels[level] = EdgeCollapse.Reduce(surface, Points[level]);
        }

        return [.. levels.AsParallel().AsOrdered().Select(level => Cover(level, rig))];
    }

    private MeshData Cover(Surface surface, Rig? rig)
    {
        SurfaceNet.PullOnto(Solid!, surface.Points, 2);
        var weights = rig is null ? null : new SkinWeights(rig, Over ?? Solid!, Anchors).Of(surface);
        var vertices = new MeshVertex[surface.Points.Length];
        Parallel.For(0, vertices.Length, index =>
        {
            var point = surface.Points[index];
            var normal = Vector3.Normalize(Solid!.Slope(point, Smooth.At(point.Y)));
            var paint = new Vector3(Shade + (Up * normal.Y), 0, 0);
            foreach (var dab in Paint)
            {
                paint = dab.Over(paint, point);
            }

            var (bones, shares) = weights is null ? (default, new Byte4(255, 0, 0, 0)) : SkinWeights.Strongest(weights[index]);
            vertices[index] = new MeshVertex
            {
                Position = point,
                Rest = point,
                Normal = normal,
                Paint = Byte4.FromShares(new Vector4(paint.X, 1 - (Shadows * Occlusion(point, normal)), paint.Y, paint.Z)),
                Bones = bones,
                Weights = shares,
            };
        });
        return Finish(vertices, surface.Corners);
    }

    private float Occlusion(Vector3 point, Vector3 normal)
    {
        var hidden = 0f;
        foreach (var reach in OcclusionReach)
        {
            hidden += 0.42f * Soft.Clamp01((reach - Solid!.Distance(point + (normal * reach))) / reach);
        }

        return Soft.Clamp01(hidden);
    }
}
