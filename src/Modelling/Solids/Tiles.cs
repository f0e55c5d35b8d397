namespace Bramblemane.Modelling;

/// <summary>A roof covered with rows of shingles, slates or thatch, its ridge along z; <see cref="At"/> is the middle of its eaves.</summary>
public sealed class Tiles : Solid
{
    private const float Overlap = 0.01f;

    public Vector3 At;

    /// <summary>Width from eave to eave, height and length.</summary>
    public Vector3 Size = Vector3.One;

    public Quaternion Turn = Quaternion.Identity;

    public int Rows = 8;

    public float Thick = 0.07f;

    /// <summary>How unevenly single tiles end; 0 for boards as long as the roof.</summary>
    public float Rough = 0.02f;

    /// <summary>The length of one tile along the roof.</summary>
    public float Tile = 0.5f;

    public override Facets Cut(bool isFine)
    {
        var facets = new Facets();
        var random = new Random(5);
        var slope = new Vector2(Size.X / 2, Size.Y);
        var angle = MathF.Atan2(slope.Y, slope.X) * Engine.Turn.ToDegrees;
        var rows = isFine ? Rows : 1;
        var depth = slope.Length() / rows;

        // One slab that lapped over and tilted as a row does would stand out beyond the ridge.
        var (lap, tilt) = isFine ? (1.22f, 4) : (1.02f, 0);
        var tiles = isFine && Rough > 0 ? Math.Max(1, (int)(Size.Z / Tile)) : 1;
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            for (var row = 0; row < rows; row++)
            {
                // Each row begins on top of the one below, so the roof climbs in steps.
                var middle = slope * (1 - ((row + 0.5f) / rows));
                for (var tile = 0; tile < tiles; tile++)
                {
                    // They differ at their lower edge alone: gaps and steps between them would be thinner than a pixel, and sparkle.
                    var longer = Rough * 2 * random.NextSingle();
                    var length = Size.Z / tiles;
                    var down = slope / slope.Length() * (longer / 2);
                    var shingle = new Block
                    {
                        Size = new Vector3((depth * lap) + longer, Thick, length + (tiles > 1 ? Overlap : 0)),
                        Round = Thick * 0.25f,
                        At = new Vector3(
                            side * (middle.X + down.X), Size.Y - middle.Y - down.Y + (Thick * 0.3f), ((tile + 0.5f) * length) - (Size.Z / 2)),
                        Turn = Engine.Turn.FromDegrees(new Vector3(0, 0, -side * (angle - tilt))),
                    };
                    Join(facets, Lit(shingle.Cut(isFine && tiles == 1), new Vector3(side * slope.X, -slope.Y, 0) / slope.Length()));
                }
            }
        }

        // Its underside lies within the roof, or it would show as a line thinner than a pixel.
        var ridge = new Block { Size = new Vector3(Thick * 2.6f, Thick * 2.6f, Size.Z * 1.01f), At = new Vector3(0, Size.Y + (Thick * 0.2f), 0), Round = Thick * 0.4f };
        Join(facets, ridge.Cut(isFine));
        return facets.Placed(At, Turn, Vector3.One);
    }

    protected override Extent FindExtent() => new Extent(
        new Vector3((-Size.X / 2) - Thick, -Thick, -Size.Z / 2),
        new Vector3((Size.X / 2) + Thick, Size.Y + (Thick * 2), Size.Z / 2)).Placed(At, Turn, 1);

    protected override float Measure(Vector3 point)
    {
        var offset = Vector3.Transform(point - At, Quaternion.Conjugate(Turn));
        var slope = Vector2.Normalize(new Vector2(Size.Y, Size.X / 2));
        var above = Vector2.Dot(new Vector2(MathF.Abs(offset.X) - (Size.X / 2), offset.Y), slope);
        return MathF.Max(MathF.Max(MathF.Abs(above - (Thick / 2)) - (Thick / 2), -Thick - offset.Y), MathF.Abs(offset.Z) - (Size.Z / 2));
    }

    /// <summary>
    /// Lights lower edges nearly, and the faces between two tiles quite, as the roof: from afar they are thinner than a pixel, and dark
    /// ones would sparkle.
    /// </summary>
    private Facets Lit(Facets shingle, Vector3 downwards)
    {
        var upwards = new Vector3(-downwards.Y * MathF.Sign(downwards.X), MathF.Abs(downwards.X), 0);
        var lit = new Facets();
        for (var point = 0; point < shingle.Points.Count; point++)
        {
            var (place, normal) = (shingle.Points[point], shingle.Normals[point]);
            var isBetweenTiles = MathF.Abs(normal.Z) > 0.9f && MathF.Abs(place.Z) < (Size.Z / 2) - Overlap;
            lit.Add(place, isBetweenTiles ? upwards : Vector3.Dot(normal, downwards) > 0.9f ? Vector3.Normalize(normal + upwards) : normal);
        }

        lit.Corners.AddRange(shingle.Corners);
        return lit;
    }

    private static void Join(Facets facets, Facets more)
    {
        var first = facets.Points.Count;
        for (var point = 0; point < more.Points.Count; point++)
        {
            facets.Add(more.Points[point], more.Normals[point]);
        }

        facets.Corners.AddRange(more.Corners.Select(corner => corner + first));
    }
}
