/*
 * Flattens a collider to the rounded rectangle that it covers seen from above, and measures how
 * far a point is from its rim. World X and Z become X and Y here. Height survives only as the two
 * limits taken from the bounds, and DistanceTo does not look at them.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>An obstacle as walkers meet it: a turned rectangle with round corners, between two heights.</summary>
internal readonly record struct Footprint(
    Vector2 Center, Vector2 Across, float HalfWidth, float HalfDepth, float Rounding, float Lowest, float Highest)
{
    /// <summary>No point of the obstacle is further from its centre.</summary>
    public float Reach => MathF.Sqrt((HalfWidth * HalfWidth) + (HalfDepth * HalfDepth)) + Rounding;

    public static Footprint Of(in ColliderShape shape)
    {
        var (low, high) = (shape.Bounds.Min.Y, shape.Bounds.Max.Y);
        var center = new Vector2(shape.Center.X, shape.Center.Z);
        if (shape.Kind == ShapeKind.Sphere)
        {
            // A sphere is all rounding: a rectangle of no size with the radius around it.
            return new Footprint(center, Vector2.UnitX, 0, 0, shape.Radius, low, high);
        }

        // What leans or lies is covered by the smallest rectangle along its longest edge seen from above.
        var half = shape.Kind == ShapeKind.Capsule ? new Vector3(0, shape.HalfLine, 0) : shape.HalfSize;
        Span<Vector2> edges =
        [
            FromAbove(Vector3.Transform(new Vector3(half.X, 0, 0), shape.Rotation)),
            FromAbove(Vector3.Transform(new Vector3(0, half.Y, 0), shape.Rotation)),
            FromAbove(Vector3.Transform(new Vector3(0, 0, half.Z), shape.Rotation)),
        ];
        var longest = edges[0];
        foreach (var edge in edges)
        {
            longest = edge.LengthSquared() > longest.LengthSquared() ? edge : longest;
        }

        // An upright capsule has only a vertical edge, which shrinks to nothing from above and
        // can't be normalized. Any direction will do then, as width and depth come out near 0.
        var across = longest.LengthSquared() < 1e-6f ? Vector2.UnitX : Vector2.Normalize(longest);
        var along = new Vector2(-across.Y, across.X);
        var (width, depth) = (0f, 0f);
        // These are half edges, so their summed reach along an axis is the half size there: (2,
        // 0), (0, 0) and (0, 1) give 2 and 1.
        foreach (var edge in edges)
        {
            width += MathF.Abs(Vector2.Dot(edge, across));
            depth += MathF.Abs(Vector2.Dot(edge, along));
        }

        return new Footprint(center, across, width, depth, shape.Radius, low, high);
    }

    /// <summary>Negative inside.</summary>
    public float DistanceTo(Vector2 point)
    {
        var way = point - Center;
        var beyondWidth = MathF.Abs(Vector2.Dot(way, Across)) - HalfWidth;
        var beyondDepth = MathF.Abs((way.Y * Across.X) - (way.X * Across.Y)) - HalfDepth;
        // Inside, the nearest side decides. Outside, a negative part counts as 0, and past a
        // corner both count: 3 and 4 beyond make 5, less the rounding.
        return beyondWidth <= 0 && beyondDepth <= 0
            ? MathF.Max(beyondWidth, beyondDepth) - Rounding
            : Vector2.Max(new Vector2(beyondWidth, beyondDepth), Vector2.Zero).Length() - Rounding;
    }

    private static Vector2 FromAbove(Vector3 vector) => new(vector.X, vector.Z);
}
