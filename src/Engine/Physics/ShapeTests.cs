/*
 * Answers whether two collider shapes overlap, which point of a shape lies nearest to another, and
 * where a ray enters a shape. Round shapes are treated as a core, a point or a line, with a radius
 * around it, so Nearest serves Contains and the sphere cases of Overlap as well. Pairs with a box
 * but no sphere go to Jitter's narrow phase. Cast turns the ray into the shape's own space and
 * hands it to one routine for each kind. Nothing is stored between calls. Only Overlap turns
 * ground away by itself, so callers of the other methods must keep it out.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Bramblemane.Engine;

/// <summary>The exact questions between two shapes, or a shape and a ray. The ground takes part in none of them.</summary>
internal static class ShapeTests
{
    public static bool Overlap(in ColliderShape first, in ColliderShape second)
    {
        if (first.Kind == ShapeKind.Ground || second.Kind == ShapeKind.Ground || first.IsNothing || second.IsNothing)
        {
            // Ground and empty shapes are sorted out first, because the cases below would measure
            // them as if they were solid bodies.
            return false;
        }

        // Kinds are numbered so that of each pair only one order is left.
        if (first.Kind > second.Kind)
        {
            // After the swap a sphere is always second, and a box comes before a capsule. The
            // switch below relies on this and has no case for the other order.
            return Overlap(second, first);
        }

        return (first.Kind, second.Kind) switch
        {
            (_, ShapeKind.Sphere) => DistanceSquared(first, second.Center) <= second.Radius * second.Radius,
            (ShapeKind.Capsule, ShapeKind.Capsule) => CapsulesOverlap(first, second),
            _ => BoxOverlaps(first, second),
        };
    }

    /// <summary>The point of the shape nearest to <paramref name="point"/>, which is the point itself when it lies inside.</summary>
    public static Vector3 Nearest(in ColliderShape shape, Vector3 point)
    {
        if (shape.Kind == ShapeKind.Box)
        {
            // The conjugate undoes a unit rotation, so the box lies along the axes here and
            // clamping each coordinate gives its nearest point.
            var local = Vector3.Transform(point - shape.Center, Quaternion.Conjugate(shape.Rotation));
            return shape.Center + Vector3.Transform(Vector3.Clamp(local, -shape.HalfSize, shape.HalfSize), shape.Rotation);
        }

        var core = NearestOfCore(shape, point);
        var way = point - core;
        // Normalize is reached only when the point is farther from the core than the radius, so it
        // never gets a zero vector.
        return way.LengthSquared() <= shape.Radius * shape.Radius ? point : core + (Vector3.Normalize(way) * shape.Radius);
    }

    /// <summary>
    /// The limit is a squared distance, so it allows 0.001 units. A point inside a box comes back
    /// from two rotations slightly moved and would fail a test for exactly zero.
    /// </summary>
    public static bool Contains(in ColliderShape shape, Vector3 point) => DistanceSquared(shape, point) < 1e-6f;

    /// <summary>Where a ray of unit direction enters the shape. A ray that begins inside does not hit it.</summary>
    public static bool Cast(in ColliderShape shape, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        if (shape.IsNothing)
        {
            return false;
        }

        if (shape.Kind == ShapeKind.Sphere)
        {
            return CastSphere(shape.Center, shape.Radius, origin, direction, out distance, out normal);
        }

        // Rotation keeps lengths, so the distance found in local space also holds in the world.
        // Only the normal has to be turned back.
        var toLocal = Quaternion.Conjugate(shape.Rotation);
        var localOrigin = Vector3.Transform(origin - shape.Center, toLocal);
        var localDirection = Vector3.Transform(direction, toLocal);
        var isHit = shape.Kind == ShapeKind.Box
            ? CastBox(shape.HalfSize, localOrigin, localDirection, out distance, out normal)
            : CastCapsule(shape, localOrigin, localDirection, out distance, out normal);
        normal = Vector3.Transform(normal, shape.Rotation);
        return isHit;
    }

    /// <summary>A capsule is all points near its line, a sphere all points near its centre.</summary>
    private static Vector3 NearestOfCore(in ColliderShape shape, Vector3 point)
    {
        if (shape.Kind == ShapeKind.Sphere)
        {
            return shape.Center;
        }

        var (lower, upper) = shape.Line;
        var line = upper - lower;
        var length = line.LengthSquared();
        // The point is projected on the line and held between its ends: with a line from height 0
        // to 2 and a point at height 5 the share is 10 / 4 = 2.5, clamped to 1, the upper end. A
        // line with almost no length would divide by zero, so the centre stands in.
        return length < 1e-9f ? shape.Center : lower + (line * Math.Clamp(Vector3.Dot(point - lower, line) / length, 0, 1));
    }

    private static float DistanceSquared(in ColliderShape shape, Vector3 point) => Vector3.DistanceSquared(Nearest(shape, point), point);

    private static bool CapsulesOverlap(in ColliderShape first, in ColliderShape second)
    {
        // Nearest points of two line pieces: solve for both shares, then clamp one after the other.
        var (firstStart, firstEnd) = first.Line;
        var (secondStart, secondEnd) = second.Line;
        var firstLine = firstEnd - firstStart;
        var secondLine = secondEnd - secondStart;
        var between = firstStart - secondStart;
        // The tiny addition keeps the divisions below from dividing by zero when a capsule's line
        // has shrunk to a point.
        var firstLength = firstLine.LengthSquared() + 1e-12f;
        var secondLength = secondLine.LengthSquared() + 1e-12f;
        var along = Vector3.Dot(firstLine, secondLine);
        var firstAway = Vector3.Dot(firstLine, between);
        var secondAway = Vector3.Dot(secondLine, between);
        var spread = (firstLength * secondLength) - (along * along);
        // Spread goes to zero as the lines become parallel. Any start will do then, so the first
        // share begins at 0 and the steps below correct it.
        var firstShare = spread > 1e-9f ? Math.Clamp(((along * secondAway) - (firstAway * secondLength)) / spread, 0, 1) : 0;
        var secondShare = ((along * firstShare) + secondAway) / secondLength;
        if (secondShare is < 0 or > 1)
        {
            // Moving the second point to an end changes which point of the first line is nearest,
            // so that share is solved again. For upright lines from height 0 to 2 and from 5 to 7,
            // the second share -2.5 becomes 0 and the first goes from 0 to 2.5, clamped to 1: the
            // gap in height is 3.
            secondShare = Math.Clamp(secondShare, 0, 1);
            firstShare = Math.Clamp(((along * secondShare) - firstAway) / firstLength, 0, 1);
        }

        var gap = between + (firstLine * firstShare) - (secondLine * secondShare);
        var reach = first.Radius + second.Radius;
        return gap.LengthSquared() <= reach * reach;
    }

    /// <summary>
    /// The first shape must be a box and the other a box or a capsule, which the ordering in
    /// Overlap ensures.
    /// </summary>
    private static bool BoxOverlaps(in ColliderShape box, in ColliderShape other)
    {
        var boxForm = SupportPrimitives.CreateBox(ToJitter(box.HalfSize));
        if (other.Kind == ShapeKind.Box)
        {
            var otherBox = SupportPrimitives.CreateBox(ToJitter(other.HalfSize));
            return NarrowPhase.Overlap(
                boxForm, otherBox, ToJitter(box.Rotation), ToJitter(other.Rotation), ToJitter(box.Center), ToJitter(other.Center));
        }

        var capsule = SupportPrimitives.CreateCapsule(other.Radius, other.HalfLine);
        return NarrowPhase.Overlap(
            boxForm, capsule, ToJitter(box.Rotation), ToJitter(other.Rotation), ToJitter(box.Center), ToJitter(other.Center));
    }

    private static JVector ToJitter(Vector3 vector) => new(vector.X, vector.Y, vector.Z);

    private static JQuaternion ToJitter(Quaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);

    /// <summary>
    /// Solves for the nearer crossing of ray and sphere; the direction must have unit length. From
    /// 3 units before a sphere of radius 1, along is -3, outside 8 and root 1, which gives distance
    /// 2. A start inside, a sphere behind the origin or a negative root is a miss.
    /// </summary>
    private static bool CastSphere(Vector3 center, float radius, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        var fromCenter = origin - center;
        var along = Vector3.Dot(fromCenter, direction);
        var outside = fromCenter.LengthSquared() - (radius * radius);
        var root = (along * along) - outside;
        if (outside < 0 || along > 0 || root < 0)
        {
            return false;
        }

        distance = -along - MathF.Sqrt(root);
        normal = (fromCenter + (direction * distance)) / radius;
        return true;
    }

    /// <summary>
    /// Cuts the ray with the three pairs of faces: it is inside the box from the last entry to the
    /// first exit. With half size 1, origin x = -3 and direction +x, enter is 2 and leave is 4.
    /// </summary>
    private static bool CastBox(Vector3 halfSize, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        var enter = float.NegativeInfinity;
        var leave = float.PositiveInfinity;
        var side = 0;
        distance = 0;
        normal = default;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-12f)
            {
                // A ray parallel to this pair of faces never crosses them, so it either misses
                // outright or the axis sets no limit.
                if (MathF.Abs(origin[axis]) > halfSize[axis])
                {
                    return false;
                }

                continue;
            }

            // Giving the half size the sign of the direction makes -half the face met first,
            // whichever way the ray runs.
            var half = MathF.CopySign(halfSize[axis], direction[axis]);
            var near = (-half - origin[axis]) / direction[axis];
            if (near > enter)
            {
                enter = near;
                side = axis;
            }

            leave = MathF.Min(leave, (half - origin[axis]) / direction[axis]);
        }

        // A negative entry means that the ray starts inside the box or has it behind.
        if (enter > leave || enter < 0)
        {
            return false;
        }

        distance = enter;
        normal[side] = -MathF.Sign(direction[side]);
        return true;
    }

    /// <summary>
    /// Expects the ray in the capsule's own space, with its line along Y around the origin.
    /// </summary>
    private static bool CastCapsule(in ColliderShape capsule, Vector3 origin, Vector3 direction, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;
        var radius = capsule.Radius;
        var halfLine = capsule.HalfLine;
        var core = new Vector3(0, Math.Clamp(origin.Y, -halfLine, halfLine), 0);
        if ((origin - core).LengthSquared() < radius * radius)
        {
            return false;
        }

        // The round side first: a circle seen from above.
        var flatDirection = new Vector2(direction.X, direction.Z);
        var flatOrigin = new Vector2(origin.X, origin.Z);
        var speed = flatDirection.LengthSquared();
        if (speed > 1e-12f)
        {
            var along = Vector2.Dot(flatOrigin, flatDirection);
            var root = (along * along) - (speed * (flatOrigin.LengthSquared() - (radius * radius)));
            if (root < 0)
            {
                // The round ends are no wider than the side, so a ray that misses the endless
                // cylinder misses them too.
                return false;
            }

            // The flat direction is shorter than one unit, hence the division by speed. From (-4,
            // 4, 0) along (0.6, -0.8, 0) with radius 1, along is -2.4, speed 0.36 and root 0.36,
            // so distance is 5 and the hit lies at (-1, 0, 0).
            distance = (-along - MathF.Sqrt(root)) / speed;
            var hit = origin + (direction * distance);
            if (distance >= 0 && MathF.Abs(hit.Y) <= halfLine)
            {
                normal = new Vector3(hit.X, 0, hit.Z) / radius;
                return true;
            }
        }

        // Reached by upright rays and by those that meet the cylinder beyond the line's ends or
        // behind the origin; only a round end can be hit then.
        var isUpperHit = CastSphere(new Vector3(0, halfLine, 0), radius, origin, direction, out var upper, out var upperNormal);
        var isLowerHit = CastSphere(new Vector3(0, -halfLine, 0), radius, origin, direction, out var lower, out var lowerNormal);
        var isUpperFirst = isUpperHit && (!isLowerHit || upper <= lower);
        (distance, normal) = isUpperFirst ? (upper, upperNormal) : (lower, lowerNormal);
        return isUpperHit || isLowerHit;
    }
}
