/*
 * Turns the object a little in every step, once for each ticked flag, about its own axes as they
 * stand after the turns before.
 */
namespace Bramblemane.Game;

/// <summary>Turns its object without end, as a mill wheel.</summary>
public sealed class RotatorScript : Component
{
    /// <summary>Degrees a second.</summary>
    [Authored]
    private float _speed;

    [Authored]
    private bool _forwardX;

    [Authored]
    private bool _forwardY;

    [Authored]
    private bool _forwardZ;

    [Authored]
    private bool _reverseX;

    [Authored]
    private bool _reverseY;

    [Authored]
    private bool _reverseZ;

    protected override void OnStep()
    {
        TurnAbout(_forwardX, Vector3.UnitX);
        TurnAbout(_forwardY, Vector3.UnitY);
        TurnAbout(_forwardZ, Vector3.UnitZ);
        TurnAbout(_reverseX, -Vector3.UnitX);
        TurnAbout(_reverseY, -Vector3.UnitY);
        TurnAbout(_reverseZ, -Vector3.UnitZ);
    }

    private void TurnAbout(bool isMeant, Vector3 axis)
    {
        if (isMeant)
        {
            // Scaling by the step's length keeps the pace free of the frame rate: at a speed of
            // 90, a step of 0.02 seconds turns 1.8 degrees.
            Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(axis, _speed * Clock.Delta * Turn.ToRadians);
        }
    }
}
