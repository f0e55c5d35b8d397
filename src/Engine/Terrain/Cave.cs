using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Puts the whole land under rock, but for rooms that grow into one another. Circles are x, z and radius.</summary>
public sealed class Cave
{
    /// <summary>The wider a room, the higher its roof.</summary>
    [Required]
    public List<Vector3> Rooms = [];

    /// <summary>Where the roof comes down to the floor within a room.</summary>
    public List<Vector3> Pillars = [];

    /// <summary>Openings in the roof that sun and moon shine through.</summary>
    public List<Vector3> Holes = [];

    /// <summary>The height that the roof of a very wide room comes to.</summary>
    public float Height = 11;

    [Required]
    public Material? Rock;

    /// <summary>How far a point lies from the nearest wall; below 0 within the rock.</summary>
    internal float Inside(float x, float z)
    {
        const float Blend = 3;
        var (point, inside) = (new Vector2(x, z), -1000f);
        foreach (var room in Rooms)
        {
            var other = room.Z - Vector2.Distance(point, room.AsVector2());
            var overlap = MathF.Max(Blend - MathF.Abs(inside - other), 0);
            inside = MathF.Max(inside, other) + (overlap * overlap / (4 * Blend));
        }

        inside += (Noise.Layered((x / 4.5f) + 70, (z / 4.5f) + 70, 2) - 0.5f) * 2.6f;
        foreach (var pillar in Pillars)
        {
            inside = MathF.Min(inside, (Vector2.Distance(point, pillar.AsVector2()) - pillar.Z) * 2.2f);
        }

        return inside;
    }
}
