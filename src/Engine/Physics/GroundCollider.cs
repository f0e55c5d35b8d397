using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The ground of an area as rays and loose bodies meet it. Searches and triggers leave it out: it would be in every answer.
/// </summary>
public sealed class GroundCollider : Collider
{
    /// <summary>Given by whatever made the ground; its heights are those of the world, wherever this object stands.</summary>
    public HeightField? Ground
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Below this height nobody walks: the water is too deep.</summary>
    [Authored]
    public float LowestWalkable
    {
        get;
        set => Change(ref field, value);
    } = float.NegativeInfinity;

    internal override ColliderShape Shape => Ground is { } ground
        ? ColliderShape.Ground(new Bounds(
            new Vector3(ground.Origin.X, ground.Lowest, ground.Origin.Y),
            new Vector3(ground.End.X, ground.Highest, ground.End.Y)))
        : ColliderShape.Sphere(Transform.Position, 0);

    public override Vector3 Nearest(Vector3 point) =>
        Ground is { } ground ? point with { Y = ground.HeightAt(point.X, point.Z) } : Transform.Position;

    internal override bool Cast(in ColliderShape shape, Vector3 origin, Vector3 direction, float most, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        return Ground is { } ground && GroundRay.Cast(ground, origin, direction, most, out distance, out normal);
    }
}
