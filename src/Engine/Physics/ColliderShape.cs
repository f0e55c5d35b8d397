using System.Numerics;

namespace Bramblemane.Engine;

internal enum ShapeKind : byte
{
    Box,
    Capsule,
    Sphere,
    Ground,
}

/// <summary>A collider's form as it stands in the world now, apart from any object: safe to hand to other threads.</summary>
internal readonly record struct ColliderShape
{
    public ShapeKind Kind { get; private init; }

    public Vector3 Center { get; private init; }

    public Quaternion Rotation { get; private init; }

    /// <summary>Half the edges of a box.</summary>
    public Vector3 HalfSize { get; private init; }

    public float Radius { get; private init; }

    /// <summary>From a capsule's centre to the centre of each of its round ends.</summary>
    public float HalfLine { get; private init; }

    public Bounds Bounds { get; private init; }

    /// <summary>A size of 0 is how colliders are kept from touching anything.</summary>
    public bool IsNothing => Kind is ShapeKind.Sphere or ShapeKind.Capsule && Radius <= 0;

    /// <summary>The centres of a capsule's round ends.</summary>
    public (Vector3 Lower, Vector3 Upper) Line
    {
        get
        {
            var half = Vector3.Transform(new Vector3(0, HalfLine, 0), Rotation);
            return (Center - half, Center + half);
        }
    }

    public static ColliderShape Box(Vector3 center, Vector3 halfSize, Quaternion rotation)
    {
        var reach = Vector3.Abs(Vector3.Transform(new Vector3(halfSize.X, 0, 0), rotation))
            + Vector3.Abs(Vector3.Transform(new Vector3(0, halfSize.Y, 0), rotation))
            + Vector3.Abs(Vector3.Transform(new Vector3(0, 0, halfSize.Z), rotation));
        return new ColliderShape
        {
            Kind = ShapeKind.Box,
            Center = center,
            HalfSize = halfSize,
            Rotation = rotation,
            Bounds = Bounds.Around(center, reach),
        };
    }

    public static ColliderShape Sphere(Vector3 center, float radius) => new()
    {
        Kind = ShapeKind.Sphere,
        Center = center,
        Radius = radius,
        Rotation = Quaternion.Identity,
        Bounds = Bounds.Around(center, new Vector3(radius)),
    };

    /// <param name="height">From end to end, round ends included; never less than twice the radius.</param>
    public static ColliderShape Capsule(Vector3 center, float radius, float height, Quaternion rotation)
    {
        var halfLine = MathF.Max(0, (height / 2) - radius);
        var reach = Vector3.Abs(Vector3.Transform(new Vector3(0, halfLine, 0), rotation)) + new Vector3(radius);
        return new ColliderShape
        {
            Kind = ShapeKind.Capsule,
            Center = center,
            Radius = radius,
            HalfLine = halfLine,
            Rotation = rotation,
            Bounds = Bounds.Around(center, reach),
        };
    }

    public static ColliderShape Ground(Bounds bounds) => new()
    {
        Kind = ShapeKind.Ground,
        Center = bounds.Center,
        Rotation = Quaternion.Identity,
        Bounds = bounds,
    };
}
