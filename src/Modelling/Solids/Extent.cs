/*
 * Holds an axis-aligned box as its lowest and highest corner, so that solids can be bounded,
 * joined and skipped cheaply.
 */
namespace Bramblemane.Modelling;

/// <summary>The box around a solid.</summary>
public sealed record Extent(Vector3 Low, Vector3 High)
{
    /// <summary>
    /// Low above High makes this the neutral start for With: the first box joined to it comes out
    /// unchanged.
    /// </summary>
    public static Extent Nothing { get; } = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    public static Extent Everything { get; } = new(new Vector3(float.NegativeInfinity), new Vector3(float.PositiveInfinity));

    public static Extent Around(Vector3 point, float radius) => new(point - new Vector3(radius), point + new Vector3(radius));

    /// <summary>How far a point lies outside; 0 within.</summary>
    public float DistanceTo(Vector3 point) =>
        Vector3.Max(Vector3.Max(Low - point, point - High), Vector3.Zero).Length();

    public Extent With(Extent other) => new(Vector3.Min(Low, other.Low), Vector3.Max(High, other.High));

    public Extent Within(Extent other) => new(Vector3.Max(Low, other.Low), Vector3.Min(High, other.High));

    public Extent Grown(float by) => new(Low - new Vector3(by), High + new Vector3(by));

    /// <summary>Adds the mirror image on the other side of x = 0.</summary>
    public Extent Mirrored() => With(new Extent(Low with { X = -High.X }, High with { X = -Low.X }));

    public Extent Placed(Vector3 at, Quaternion turn, float scale)
    {
        // Turning infinite corners would give NaN, so Nothing and Everything are handed back as
        // they are.
        if (!float.IsFinite(Low.X + High.X + Low.Y + High.Y + Low.Z + High.Z))
        {
            return this;
        }

        // Any corner may end up outermost, so all eight are turned. The new box can be wider than
        // the solid: a unit cube turned 45 degrees about y needs 1.41.
        var placed = Nothing;
        for (var corner = 0; corner < 8; corner++)
        {
            var point = new Vector3(
                (corner & 1) == 0 ? Low.X : High.X,
                (corner & 2) == 0 ? Low.Y : High.Y,
                (corner & 4) == 0 ? Low.Z : High.Z);
            placed = placed.With(Around((Vector3.Transform(point, turn) * scale) + at, 0));
        }

        return placed;
    }
}
