/*
 * Thickens another solid by a bumpy layer that fades out towards Bare. Measure takes the inner
 * solid's distance and lowers it by a thickness that Tuft finds from the nearest scattered tuft
 * centre. Bones come from the inner solid, so the wool moves with it.
 */
namespace Bramblemane.Modelling;

/// <summary>Another solid covered with tufts of wool.</summary>
public sealed class Fleece : Solid
{
    [Required]
    public Solid? Solid;

    /// <summary>Where the wool ends.</summary>
    public Solid? Bare;

    public float Depth = 0.02f;

    /// <summary>The width of one tuft.</summary>
    public float Size = 0.05f;

    public override void Bind(Vector3 point, float height, float scale, List<BoneHold> holds) =>
        Solid!.Bind(point, height, scale, holds);

    protected override Extent FindExtent() => Solid!.Extent.Grown(Depth);

    protected override float Measure(Vector3 point)
    {
        var distance = Solid!.Distance(point);
        // Away from the surface half the depth is close enough and saves the 27 cells that Tuft
        // visits.
        if (distance > Depth * 2 || distance < -Depth * 2)
        {
            return distance - (Depth / 2);
        }

        var covered = Bare is null ? 1 : Soft.Step(0, 0.05f, Bare.Distance(point));
        // Full wool is 35% to 100% of Depth, by default 0.007 to 0.02, so the box grown by Depth
        // holds it.
        return covered == 0 ? distance : distance - (covered * Depth * (0.35f + (0.65f * Tuft(point / Size))));
    }

    /// <summary>1 in the middle of a tuft, 0 between tufts.</summary>
    private static float Tuft(Vector3 place)
    {
        var cell = new Vector3(MathF.Floor(place.X), MathF.Floor(place.Y), MathF.Floor(place.Z));
        var nearest = 9f;
        for (var neighbour = 0; neighbour < 27; neighbour++)
        {
            // The number is read in base 3, one digit per axis: 14 gives the offset (1, 0, 0).
            var other = cell + new Vector3((neighbour % 3) - 1, (neighbour / 3 % 3) - 1, (neighbour / 9) - 1);
            var chance = new Vector3(Noise.At((int)other.X, (int)other.Y, (int)other.Z), Noise.At((int)other.Y, (int)other.Z, (int)other.X + 7), Noise.At((int)other.Z, (int)other.X, (int)other.Y + 13));
            nearest = MathF.Min(nearest, Vector3.DistanceSquared(place, other + (chance * 0.8f) + new Vector3(0.1f)));
        }

        return Soft.Clamp01(1 - nearest);
    }
}
