using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Mouse and keyboard as this step sees them. The window and scripts post events; each is handed to exactly one step,
/// however fast or slow the picture is.
/// </summary>
public static class Input
{
    private static readonly Queue<InputEvent> Waiting = new();
    private static readonly HashSet<InputControl> Held = [];
    private static readonly HashSet<InputControl> Changed = [];
    private static readonly List<Touch> Fingers = [];

    /// <summary>In the logical screen's units, origin bottom left, y up.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>Notches of the wheel in this step, positive away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>The same to the side, positive to the left.</summary>
    public static float SidewaysWheel { get; private set; }

    public static string TypedText { get; private set; } = "";

    public static bool HasFocus { get; private set; } = true;

    /// <summary>While set, the window's own mouse and keys are ignored: a script posts the events.</summary>
    public static bool IsScripted { get; set; }

    /// <summary>The fingers on the screen, in the order they came down, and those that left it in this step.</summary>
    public static IReadOnlyList<Touch> Touches => Fingers;

    public static void Post(InputEvent inputEvent) => Waiting.Enqueue(inputEvent);

    public static bool IsHeld(MouseButton button) => Held.Contains(button);

    public static bool WentDown(MouseButton button) => Held.Contains(button) && Changed.Contains(button);

    public static bool WentUp(MouseButton button) => !Held.Contains(button) && Changed.Contains(button);

    public static bool IsHeld(Key key) => Held.Contains(key);

    public static bool WentDown(Key key) => Held.Contains(key) && Changed.Contains(key);

    public static bool WentUp(Key key) => !Held.Contains(key) && Changed.Contains(key);

    internal static void BeginRun() => StepLoop.AddSystem(StepPhase.Input, TakeEvents);

    internal static void Clear()
    {
        Waiting.Clear();
        Held.Clear();
        Changed.Clear();
        Fingers.Clear();
        MousePosition = default;
        HasFocus = true;
        IsScripted = false;
    }

    private static void TakeEvents()
    {
        Changed.Clear();
        Wheel = SidewaysWheel = 0;
        TypedText = "";
        LetFingersRest();
        while (Waiting.TryPeek(out var next))
        {
            // A pointer must not move on before the press at its old place has been seen, nor text before Enter or Backspace.
            if ((next.Control is { } control && Changed.Contains(control))
                || (next is InputEvent.MouseMoved && Changed.Any(changed => changed.Kind == InputControl.Sort.MouseButton))
                || (next is InputEvent.TextTyped && Changed.Any(changed => changed is { Kind: InputControl.Sort.Key, Number: >= (int)Key.Escape })))
            {
                return;
            }

            Take(Waiting.Dequeue());
        }
    }

    private static void Take(InputEvent inputEvent)
    {
        switch (inputEvent)
        {
            case InputEvent.MouseMoved moved:
                MousePosition = moved.Position;
                break;
            case InputEvent.MouseChanged changed:
                Change(changed.Button, changed.IsDown);
                break;
            case InputEvent.KeyChanged changed:
                Change(changed.Key, changed.IsDown);
                break;
            case InputEvent.WheelTurned turned:
                Wheel += turned.Notches;
                SidewaysWheel += turned.Sideways;
                break;
            case InputEvent.TextTyped typed:
                TypedText += typed.Text;
                break;
            case InputEvent.TouchChanged changed:
                Change(changed.Touch);
                break;
            case InputEvent.FocusChanged focus:
                HasFocus = focus.HasFocus;
                break;
        }
    }

    private static void Change(InputControl control, bool isDown)
    {
        if (isDown ? Held.Add(control) : Held.Remove(control))
        {
            Changed.Add(control);
        }
    }

    private static void Change(Touch touch)
    {
        if (touch.Phase != TouchPhase.Moved)
        {
            Changed.Add(touch);
        }

        var known = Fingers.FindIndex(finger => finger.FingerId == touch.FingerId);
        if (known >= 0)
        {
            Fingers[known] = touch;
        }
        else if (touch.Phase == TouchPhase.Began)
        {
            Fingers.Add(touch);
        }
    }

    private static void LetFingersRest()
    {
        for (var index = Fingers.Count - 1; index >= 0; index--)
        {
            if (Fingers[index].Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            {
                Fingers.RemoveAt(index);
            }
            else
            {
                Fingers[index] = Fingers[index] with { Phase = TouchPhase.Stationary };
            }
        }
    }
}
