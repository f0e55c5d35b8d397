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

    /// <summary>For close-cropped hair: the point that its strands run around.</summary>
    public Vector3? Strands;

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

        var finest = Cover(levels[0], 0, rig);
        return [finest, .. levels.Index().Skip(1).AsParallel().AsOrdered().Select(level => BendAs(finest, Cover(level.Item, level.Index, rig: null)))];
    }

    /// <summary>Evened out over the wide triangles of a coarse level, the weights of a small head would leave its eyes standing in the air.</summary>
    private static MeshData BendAs(MeshData finest, MeshData mesh)
    {
        foreach (ref var vertex in mesh.Vertices.AsSpan())
        {
            var (place, normal) = (vertex.Position, vertex.Normal);
            var nearest = finest.Vertices.MinBy(other => Vector3.DistanceSquared(other.Position, place) * (2 - Vector3.Dot(other.Normal, normal)));
            (vertex.Bones, vertex.Weights) = (nearest.Bones, nearest.Weights);
        }

        return mesh;
    }

    private MeshData Cover(Surface surface, int level, Rig? rig)
    {
        SurfaceNet.PullOnto(Solid!, surface.Points, 2);

        // Far away nobody sees whether an edge is clean.
        var dabs = Paint.SelectMany(dab => dab.Each()).ToArray();
        var clean = level < 2 ? dabs.Where(dab => dab.IsClean).Take(32).ToList() : [];
        var cut = CleanCut.Along(surface, [.. clean.Select(dab => dab.In!)]);
        surface = cut.Surface;
        var inside = cut.Inside;
        var weights = rig is null ? null : new SkinWeights(rig, Over ?? Solid!, Anchors).Of(surface);
        var plain = surface.Points.AsParallel().AsOrdered().Select((point, index) => Plain(point, weights?[index])).ToArray();

        // Where colours meet, each has points of its own in the same place.
        var vertices = new List<MeshVertex>();
        var known = new Dictionary<(int Point, uint Inside), int>();
        var corners = new int[surface.Corners.Length];
        for (var corner = 0; corner < corners.Length; corner++)
        {
            var key = (surface.Corners[corner], inside[corner / 3]);
            if (!known.TryGetValue(key, out corners[corner]))
            {
                known.Add(key, corners[corner] = vertices.Count);
                vertices.Add(Painted(plain[key.Item1], dabs, dab => clean.IndexOf(dab) is >= 0 and var bit ? (key.Item2 >> bit & 1) == 1 : null));
            }
        }

        return TriangleOrder.InPatches(Finish(vertices, corners));
    }

    private MeshVertex Plain(Vector3 point, float[]? weights)
    {
        var normal = Vector3.Normalize(Solid!.Slope(point, Smooth.At(point.Y)));
        var (bones, shares) = weights is null ? (default, new Byte4(255, 0, 0, 0)) : SkinWeights.Strongest(weights);
        return new MeshVertex
        {
            Position = point,
            Rest = point,
            Normal = normal,
            Texture = Strands is { } crown ? new Vector2(MathF.Atan2(point.X - crown.X, point.Z - crown.Z) * 2.2f, 0) : default,
            Paint = Byte4.FromShares(new Vector4(0, 1 - (Shadows * Occlusion(point, normal)), 0, 0)),
            Bones = bones,
            Weights = shares,
        };
    }

    private MeshVertex Painted(MeshVertex vertex, Dab[] dabs, Func<Dab, bool?> isInside)
    {
        var paint = new Vector3(Shade + (Up * vertex.Normal.Y), 0, 0);
        foreach (var dab in dabs)
        {
            paint = dab.Over(paint, vertex.Position, isInside(dab));
        }

        var shares = Byte4.FromShares(new Vector4(paint, 0));
        vertex.Paint = new Byte4(shares.X, vertex.Paint.Y, shares.Y, shares.Z);
        return vertex;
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
