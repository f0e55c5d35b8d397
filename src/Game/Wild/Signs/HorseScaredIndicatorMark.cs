namespace Bramblemane.Game;

/// <summary>One mark of anxiety: it throbs harder and reddens as it fills, and trembles when it is full.</summary>
public sealed class HorseScaredIndicatorMark : Component
{
    private float _pingPongRelativePosition;

    [Authored]
    [Required]
    private Image _defaultMark = null!;

    [Authored]
    [Required]
    private Image _fullMark = null!;

    [Authored]
    [Required]
    private ColourRamp _colorGradient = null!;

    /// <summary>How much it swells, when it is empty and when it is all but full.</summary>
    [Authored]
    private Vector2 _scalingRelativeToValue = new(0.05f, 0.25f);

    /// <summary>The seconds that takes.</summary>
    [Authored]
    private Vector2 _scalingDurationReltiveToValue = new(0.6f, 0.2f);

    /// <summary>In degrees to either side.</summary>
    [Authored]
    private float _rotationAngle = 5;

    /// <summary>Seconds from one side to the other.</summary>
    [Authored]
    private float _rotationDuration = 0.5f;

    [Authored]
    private float _rotationAngleFullMark = 9;

    [Authored]
    private float _rotationDurationFullMark = 0.14f;

    /// <summary>From 0 to 1.</summary>
    public float Value { get; set; }

    protected override void OnLateStep()
    {
        var isFull = Value >= 1;
        (_defaultMark.SceneObject.ActiveSelf, _fullMark.SceneObject.ActiveSelf) = (!isFull, isFull);
        var mark = isFull ? _fullMark : _defaultMark;
        var (angle, duration) = isFull ? (_rotationAngleFullMark, _rotationDurationFullMark) : (_rotationAngle, _rotationDuration);
        mark.Color = _colorGradient.At(Value);
        mark.Transform.LocalScale = new Vector3(isFull ? 1 : Throb());
        mark.Transform.LocalRotation = Turn.FromDegrees(new Vector3(0, 0, angle * ((2 * PingPong(Clock.Time / duration)) - 1)));
    }

    /// <summary>From 0 to 1 and back while <paramref name="position"/> grows by 2.</summary>
    private static float PingPong(double position) => (float)(1 - Math.Abs((position % 2) - 1));

    private float Throb()
    {
        _pingPongRelativePosition += Clock.Delta / AtValue(_scalingDurationReltiveToValue);
        return 1 + (AtValue(_scalingRelativeToValue) * PingPong(_pingPongRelativePosition));
    }

    private float AtValue(Vector2 ends) => float.Lerp(ends.X, ends.Y, Value);
}
