using System.Numerics;

namespace Bramblemane.Engine;

public enum MouseButton
{
    Left,
    Right,
    Middle,
}

/// <summary>Something a player did with mouse or keyboard, on its way to the step that will see it.</summary>
public abstract record InputEvent
{
    /// <summary>Two events of one control never reach the same step, so that a quick tap is not lost.</summary>
    internal virtual InputControl? Control => null;

    /// <summary>Positions are in the logical screen's units, origin bottom left.</summary>
    public sealed record MouseMoved(Vector2 Position) : InputEvent;

    public sealed record MouseChanged(MouseButton Button, bool IsDown) : InputEvent
    {
        internal override InputControl? Control => Button;
    }

    /// <summary>A touchpad turns it by small parts of a notch, and also sideways, positive to the left.</summary>
    public sealed record WheelTurned(float Notches, float Sideways = 0) : InputEvent;

    public sealed record KeyChanged(Key Key, bool IsDown) : InputEvent
    {
        internal override InputControl? Control => Key;
    }

    public sealed record TextTyped(string Text) : InputEvent;

    public sealed record FocusChanged(bool HasFocus) : InputEvent;

    public sealed record TouchChanged(Touch Touch) : InputEvent
    {
        internal override InputControl? Control => Touch;
    }
}
