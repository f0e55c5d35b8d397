using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// What several turns of one object amount to. Adding up degrees instead of rotations keeps endless swings about two axes
/// from drifting away.
/// </summary>
internal sealed class TurnSum(Transform transform)
{
    private static readonly ConditionalWeakTable<Transform, TurnSum> Sums = [];

    private Quaternion _start;
    private Quaternion _last = new(0, 0, 0, 0);
    private Vector3 _degrees;

    public static TurnSum Of(Transform transform) => Sums.GetValue(transform, static transform => new(transform));

    public void Add(Vector3 degrees)
    {
        if (transform.LocalRotation != _last)
        {
            // Other code has turned it: go on from there.
            _start = transform.LocalRotation;
            _degrees = Vector3.Zero;
        }

        _degrees += degrees;
        var pitched = Quaternion.Concatenate(Turn.FromDegrees(_degrees with { Y = 0 }), _start);
        transform.LocalRotation = _last = Quaternion.Concatenate(pitched, Turn.Yaw(_degrees.Y));
    }
}
