using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Everything known about one finger or mouse button while it deals with the canvas.</summary>
public sealed class PointerEvent(int pointerId)
{
    public const int LeftMouse = -1;
    public const int RightMouse = -2;
    public const int MiddleMouse = -3;

    /// <summary>A finger's id, or one of the three numbers of the mouse.</summary>
    public int PointerId { get; } = pointerId;

    public Vector2 Position { get; set; }

    /// <summary>How far it moved since the last step.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 ScrollDelta { get; set; }

    /// <summary>The top-most object under the pointer now.</summary>
    public SceneObject? Current { get; set; }

    /// <summary>The top-most object under the pointer when it went down, whether it cared or not.</summary>
    public SceneObject? RawPressed { get; set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; set; }

    public SceneObject? LastPressed { get; set; }

    /// <summary>Who gets the click if the pointer goes up over it.</summary>
    public SceneObject? ClickObject { get; set; }

    public SceneObject? DragObject { get; set; }

    public SceneObject? Entered { get; set; }

    /// <summary>All objects that heard that the pointer entered them, the outermost last.</summary>
    public List<SceneObject> Hovered { get; } = [];

    public bool IsDragging { get; set; }

    public bool IsClickEligible { get; set; }

    /// <summary>Set false in an initialize-drag handler to be dragged from the first movement on.</summary>
    public bool UsesDragThreshold { get; set; } = true;

    public int ClickCount { get; set; }

    /// <summary>In seconds that pass while the game is paused, too.</summary>
    public double ClickTime { get; set; }
}

/// <summary>A step of the selection by keys.</summary>
public readonly record struct MoveEvent(Vector2 Direction);
