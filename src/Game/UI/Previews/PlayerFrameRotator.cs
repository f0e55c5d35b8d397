namespace Bramblemane.Game;

/// <summary>Turns what a preview shows when the player drags across it.</summary>
[OnRectangle]
public sealed class PlayerFrameRotator : Component, IBeginDrag, IDrag
{
    /// <summary>Degrees for a drag across the whole screen.</summary>
    public float RotationFactor = 1000;

    [Authored]
    public Transform? CameraPivot { get; set; }

    public Quaternion DefaultRotation { get; private set; } = Quaternion.Identity;

    public void FetchDefaultRotation() => DefaultRotation = CameraPivot?.LocalRotation ?? DefaultRotation;

    public void SetDefaultRotation() => CameraPivot?.LocalRotation = DefaultRotation;

    public void OnBeginDrag(PointerEvent pointer)
    {
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (CameraPivot is { } pivot)
        {
            var turn = Turn.Yaw(-RotationFactor * pointer.Delta.X / Display.Width);
            pivot.LocalRotation = Quaternion.Concatenate(turn, pivot.LocalRotation);
        }
    }
}
