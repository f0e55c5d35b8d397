using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Measures how fast something really moves, so that feet can keep up with it.</summary>
internal sealed class SpeedOverGround
{
    /// <summary>Faster than anything runs: it was put somewhere else.</summary>
    private const float Jump = 40;

    private const float Standing = 0.05f;

    private Vector3 _last;
    private bool _hasLast;

    /// <summary>It goes about in the world; what never does may be shown walking on the spot.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>Metres a second along the ground, evened out over a few steps.</summary>
    public float Value { get; private set; }

    public void Measure(Vector3 position)
    {
        var moved = position - _last;
        _last = position;
        if (!_hasLast || Clock.Delta <= 0)
        {
            _hasLast = true;
            return;
        }

        var speed = MathF.Sqrt((moved.X * moved.X) + (moved.Z * moved.Z)) / Clock.Delta;
        if (speed < Jump)
        {
            Value += (speed - Value) * 0.25f;
            Value = Value < Standing ? 0 : Value;
            HasMoved |= Value > 0;
        }
    }
}
