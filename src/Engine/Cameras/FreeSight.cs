using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Brings a camera nearer for as long as something hides what it looks at. What only passes by, such as a trunk on a ride
/// through a wood, is let pass.
/// </summary>
internal sealed class FreeSight
{
    private const float Least = 0.25f;
    private const float Margin = 0.35f;
    private const float PassingSeconds = 0.4f;

    /// <summary>So near to the camera even a thin trunk fills the view.</summary>
    private const float TooNear = 1.2f;

    private double _freeAt;
    private float _share = 1;

    public void Reset() => (_freeAt, _share) = (Clock.UnscaledTime, 1);

    /// <summary>Where a camera that would like to stand at <paramref name="place"/> has a free view of <paramref name="target"/>.</summary>
    public Vector3 From(Vector3 target, Vector3 place, int mask)
    {
        const float In = 0.16f;
        const float Out = 0.03f;
        var distance = Vector3.Distance(target, place);
        var wanted = 1f;
        if (Physics.CastBetween(target, place, out var hit, mask))
        {
            var isLasting = Clock.UnscaledTime - _freeAt > PassingSeconds || distance - hit.Distance < TooNear;
            wanted = isLasting ? MathF.Max(Least, (hit.Distance - Margin) / distance) : 1;
        }
        else
        {
            _freeAt = Clock.UnscaledTime;
        }

        _share += (wanted - _share) * (wanted < _share ? In : Out);
        return Vector3.Lerp(target, place, _share);
    }
}
