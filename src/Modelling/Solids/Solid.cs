namespace Bramblemane.Modelling;

/// <summary>What a solid does to those written before it in the same group.</summary>
public enum Joining
{
    Add,
    Cut,
    Keep,
}

/// <summary>
/// A shape as a distance field: below zero inside, above zero outside. Models are groups of solids that grow softly
/// into one another, which leaves no seam where a leg meets the trunk.
/// </summary>
public abstract class Solid
{
    /// <summary>How far it grows together with what stands before it.</summary>
    public Ramp Blend = 0.001f;

    /// <summary>Add it to what stands before it, cut it out of that, or keep only what lies inside it.</summary>
    public Joining Does = Joining.Add;

    /// <summary>Described on the right, present on both sides.</summary>
    public bool Pair;

    /// <summary>The bones that carry it; of a pair the right ones.</summary>
    public string[] Bones = [];

    /// <summary>How strongly it holds the skin against its neighbours.</summary>
    public Ramp Hold = 1;

    /// <summary>How far beyond its own surface it still moves the skin.</summary>
    public float Grip = 0.03f;

    private Extent? _extent;

    public Extent Extent => _extent ??= Pair ? FindExtent().Mirrored() : FindExtent();

    public float Distance(Vector3 point)
    {
        if (Pair)
        {
            point.X = MathF.Abs(point.X);
        }

        return Measure(point);
    }

    /// <summary>The direction in which the distance grows, measured over <paramref name="reach"/>.</summary>
    public Vector3 Slope(Vector3 point, float reach = 0.004f)
    {
        var x = new Vector3(reach, 0, 0);
        var y = new Vector3(0, reach, 0);
        var z = new Vector3(0, 0, reach);
        return new Vector3(
            Distance(point + x) - Distance(point - x),
            Distance(point + y) - Distance(point - y),
            Distance(point + z) - Distance(point - z)) / (2 * reach);
    }

    /// <summary>Reports to <paramref name="holds"/> how near each bone's own flesh is.</summary>
    public virtual void Bind(Vector3 point, float height, float scale, List<BoneHold> holds)
    {
        if (Bones.Length > 0 && Does == Joining.Add)
        {
            holds.Add(new BoneHold(Bones[0], Distance(point) * scale, Grip, Hold.At(height)));
        }
    }

    /// <summary>
    /// The shape as a carpenter would make it, with few points and true edges; null for soft ones, which get a skin.
    /// Of a pair, the right one.
    /// </summary>
    public virtual Facets? Cut(bool isFine) => null;

    protected abstract Extent FindExtent();

    protected abstract float Measure(Vector3 point);
}

/// <summary>A bone's claim on a piece of skin.</summary>
public readonly record struct BoneHold(string Bone, float Distance, float Grip, float Strength);
