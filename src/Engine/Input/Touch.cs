using System.Numerics;

namespace Bramblemane.Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled,
}

/// <summary>One finger on a touch screen as this step sees it; an indirect one comes from a pen or a pad beside the screen.</summary>
public readonly record struct Touch(int FingerId, TouchPhase Phase, Vector2 Position, bool IsIndirect = false);
