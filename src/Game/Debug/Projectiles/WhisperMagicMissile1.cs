/*
 * OnStep advances an angle by the frame's time and places the object on a level ellipse around the
 * target's current position, so it follows a moving target.
 */
namespace Bramblemane.Game;

/// <summary>Circles its target on an ellipse.</summary>
public sealed class WhisperMagicMissile1 : Component
{
    public float XSpread = 1;

    public float ZSpread = 1;

    public float YOffset;

    [Required]
    public Transform MagicTarget = null!;

    public bool RotateClockWise;

    /// <summary>In radians a second.</summary>
    public float RotSpeed = 1;

    private float _timer;

    protected override void OnStep()
    {
        _timer += Clock.Delta * RotSpeed;
        // Mirroring x alone reverses the direction of travel; the circling then starts at
        // -XSpread.
        var x = MathF.Cos(_timer) * (RotateClockWise ? -XSpread : XSpread);
        Transform.Position = MagicTarget.Position + new Vector3(x, YOffset, MathF.Sin(_timer) * ZSpread);
    }
}
