using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Measures how fast something really moves, so that feet can keep up with it.</summary>
internal sealed class SpeedOverGround
{
    /// <summary>Faster than anything runs: it was put somewhere else.</summary>
    private const float Jump = 40;

    private const float Standing = 0.05f;

    /// <summary>
    /// The distance of the feet from the body's middle: turning on the spot moves them as well, and so looks like a walk.
    /// </summary>
    private const float FeetFromMiddle = 0.5f;
    private const float QuickestRound = 1.4f;

    private Vector3 _last;
    private float _lastYaw;
    private bool _hasLast;

    /// <summary>
    /// Whether it has ever moved through the world. What never has, such as a model in a portrait, may play a walk on the
    /// spot.
    /// </summary>
    public bool HasMoved { get; private set; }

    /// <summary>Metres a second along the ground, evened out over a few steps.</summary>
    public float Value { get; private set; }

    public void Measure(Transform body)
    {
        var (position, yaw) = (body.Position, Turn.YawOf(body.Forward));
        var moved = position - _last;
        var turned = MathF.Abs(Turn.Difference(_lastYaw, yaw)) * Turn.ToRadians;
        (_last, _lastYaw) = (position, yaw);
        if (!_hasLast || Clock.Delta <= 0)
        {
            _hasLast = true;
            return;
        }

        var speed = MathF.Sqrt((moved.X * moved.X) + (moved.Z * moved.Z)) / Clock.Delta;
        if (HasMoved)
        {
            speed = MathF.Max(speed, MathF.Min(turned * FeetFromMiddle / Clock.Delta, QuickestRound));
        }

        if (speed < Jump)
        {
            Value += (speed - Value) * 0.25f;
            Value = Value < Standing ? 0 : Value;
            HasMoved |= Value > 0;
        }
    }
}
