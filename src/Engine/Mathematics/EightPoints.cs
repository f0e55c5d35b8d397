using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Bramblemane.Engine;

/// <summary>Eight vectors that the processor works on at once.</summary>
internal readonly record struct EightPoints(Vector256<float> X, Vector256<float> Y, Vector256<float> Z)
{
    public const int Count = 8;

    /// <summary>So far away, and without any size, nothing ever meets what fills an unused place.</summary>
    private static readonly Vector3 Nowhere = new(1e30f);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static EightPoints operator -(in EightPoints left, in EightPoints right) => new(left.X - right.X, left.Y - right.Y, left.Z - right.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static EightPoints operator *(in EightPoints left, in EightPoints right) => new(left.X * right.X, left.Y * right.Y, left.Z * right.Z);

    /// <summary>Eight times the same.</summary>
    public static EightPoints Of(Vector3 point) => new(Vector256.Create(point.X), Vector256.Create(point.Y), Vector256.Create(point.Z));

    /// <summary>One point of each thing, of which there may be fewer than eight.</summary>
    public static EightPoints Of<T>(T[] things, Func<T, Vector3> pointOf)
    {
        Span<float> numbers = stackalloc float[3 * Count];
        for (var index = 0; index < Count; index++)
        {
            var point = index < things.Length ? pointOf(things[index]) : Nowhere;
            (numbers[index], numbers[Count + index], numbers[(2 * Count) + index]) = (point.X, point.Y, point.Z);
        }

        return new(Vector256.Create<float>(numbers), Vector256.Create<float>(numbers[Count..]), Vector256.Create<float>(numbers[(2 * Count)..]));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<float> Dot(in EightPoints left, in EightPoints right) => (left.X * right.X) + (left.Y * right.Y) + (left.Z * right.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static EightPoints Cross(in EightPoints left, in EightPoints right) => new(
        (left.Y * right.Z) - (left.Z * right.Y),
        (left.Z * right.X) - (left.X * right.Z),
        (left.X * right.Y) - (left.Y * right.X));
}
