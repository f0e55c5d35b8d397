/*
 * Turns a profile of radius and height pairs about the y axis. Cut makes a band of quads between
 * each two neighbouring rings, closes both ends with lids and then places the whole. Measure
 * ignores Sides and treats the shape as round, taking the nearest of the pieces between rings.
 * Profile must not be empty, and it takes two rings to make a wall.
 */
namespace Bramblemane.Modelling;

/// <summary>A shape turned about an axis: posts, pots, wheels, lamps. With few sides it is a prism.</summary>
public sealed class Lathe : Solid
{
    public Vector3 At;
    public Quaternion Turn = Quaternion.Identity;

    /// <summary>Radius and height of each ring, from the foot up.</summary>
    [Required]
    public List<Vector2> Profile = [];

    public int Sides = 12;

    /// <summary>Rings with an edge between them are lit apart; a soft profile looks round from foot to top.</summary>
    public bool Soft;

    public override Facets Cut(bool isFine)
    {
        var facets = new Facets();
        // A coarse cut halves the sides but keeps at least four: 12 become 6, and 6 become 4.
        var sides = isFine ? Sides : Math.Max(4, Sides / 2);
        for (var ring = 0; ring + 1 < Profile.Count; ring++)
        {
            var (low, high) = (Profile[ring], Profile[ring + 1]);
            var (lowNormal, highNormal) = Soft ? (Outward(ring), Outward(ring + 1)) : (Face(low, high), Face(low, high));
            // Each band adds its own points, so two bands can keep different normals at the ring
            // they share.
            var first = facets.Points.Count;
            // One step more than there are sides closes the band; the remainder gives that step
            // exactly the first angle, so no gap is left.
            for (var side = 0; side <= sides; side++)
            {
                // An even number of sides stands on a flat one.
                var (sine, cosine) = MathF.SinCos(((side % sides) + 0.5f) * MathF.Tau / sides);
                facets.Add(new Vector3(low.X * cosine, low.Y, low.X * sine), Around(lowNormal, cosine, sine));
                facets.Add(new Vector3(high.X * cosine, high.Y, high.X * sine), Around(highNormal, cosine, sine));
                if (side > 0)
                {
                    // Points alternate low and high, so this is the low point of the current side
                    // and two before it is the previous side's.
                    var last = first + (side * 2);
                    facets.Quad(last - 2, last, last + 1, last - 1);
                }
            }
        }

        Close(facets, Profile[0], -Vector3.UnitY, sides);
        Close(facets, Profile[^1], Vector3.UnitY, sides);
        return facets.Placed(At, Turn, Vector3.One);
    }

    protected override Extent FindExtent()
    {
        var radius = Profile.Max(ring => ring.X);
        return new Extent(
            new Vector3(-radius, Profile.Min(ring => ring.Y), -radius),
            new Vector3(radius, Profile.Max(ring => ring.Y), radius)).Placed(At, Turn, 1);
    }

    protected override float Measure(Vector3 point)
    {
        var offset = Vector3.Transform(point - At, Quaternion.Conjugate(Turn));
        // Distance from the axis and height are enough, since a round shape is the same in all
        // directions.
        var away = new Vector2(MathF.Sqrt((offset.X * offset.X) + (offset.Z * offset.Z)), offset.Y);
        var nearest = float.PositiveInfinity;
        for (var ring = 0; ring + 1 < Profile.Count; ring++)
        {
            var (low, high) = (Profile[ring], Profile[ring + 1]);
            var height = high.Y - low.Y;
            // A level piece has no height to divide by and takes its first ring's radius. The
            // namespace is written out because the field Soft hides the class.
            var share = MathF.Abs(height) < 1e-5f ? 0 : Modelling.Soft.Clamp01((away.Y - low.Y) / height);
            var radius = Modelling.Soft.Mix(low.X, high.X, share);
            var (bottom, top) = (MathF.Min(low.Y, high.Y), MathF.Max(low.Y, high.Y));
            var beside = new Vector2(away.X - radius, MathF.Max(bottom - away.Y, away.Y - top));
            // Outside, the length counts; inside, the nearer wall does. For radius 0.05 and
            // heights 0 to 0.1, a point 0.08 from the axis at height 0.05 gives 0.03.
            nearest = MathF.Min(nearest, Vector2.Max(beside, Vector2.Zero).Length() + MathF.Min(0, MathF.Max(beside.X, beside.Y)));
        }

        return nearest;
    }

    private static void Close(Facets facets, Vector2 ring, Vector3 normal, int sides)
    {
        // A ring this narrow is a tip and gets no lid.
        if (ring.X < 0.0005f)
        {
            return;
        }

        var first = facets.Points.Count;
        for (var side = 0; side < sides; side++)
        {
            var (sine, cosine) = MathF.SinCos((side + 0.5f) * MathF.Tau / sides);
            facets.Add(new Vector3(ring.X * cosine, ring.Y, ring.X * sine), normal);
            if (side > 1)
            {
                // The lid is a fan from its first point, so triangles begin with the third.
                facets.Triangle(first, first + side - 1, first + side);
            }
        }
    }

    /// <summary>
    /// Square to the line from low to high, and outward while the profile climbs: an upright wall
    /// gives (1, 0). The tiny addition keeps two equal rings from normalizing a zero vector into
    /// NaN.
    /// </summary>
    private static Vector2 Face(Vector2 low, Vector2 high) => Vector2.Normalize(new Vector2(high.Y - low.Y, low.X - high.X) + new Vector2(1e-6f, 0));

    private static Vector3 Around(Vector2 normal, float cosine, float sine) => new(normal.X * cosine, normal.Y, normal.X * sine);

    /// <summary>
    /// Averages the pieces that meet at a ring; an end ring has just one. A wall (1, 0) meeting a
    /// level top (0, 1) gives (0.71, 0.71).
    /// </summary>
    private Vector2 Outward(int ring)
    {
        var sum = Vector2.Zero;
        if (ring > 0)
        {
            sum += Face(Profile[ring - 1], Profile[ring]);
        }

        if (ring + 1 < Profile.Count)
        {
            sum += Face(Profile[ring], Profile[ring + 1]);
        }

        return Vector2.Normalize(sum);
    }
}
