using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// Posts what was done with the window's buttons and keys. Raylib only compares one frame's state with the last one's,
/// and so misses a press that began and ended between two: a tap on a touchpad, or any click while frames are slow.
/// </summary>
internal static class WindowButtons
{
    /// <summary>The kind of automation event that puts a finger down; the binding has no name for it.</summary>
    private const uint TouchDown = 15;

    private static readonly MouseButton[] Buttons = Enum.GetValues<MouseButton>();
    private static readonly Key[] Keys = Enum.GetValues<Key>();
    private static readonly HashSet<MouseButton> Held = [];

    /// <summary>How far the mouse, in pixels, has gone on in the frame in which a button went down or came up.</summary>
    public static Vector2 MoveSinceChange
    {
        get
        {
            // Raylib keeps for its gestures how far a held mouse has been pulled, and after a release where the mouse has moved to.
            var pull = Raylib.GetGestureDragVector() * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
            return Array.Exists(Buttons, button => Raylib.IsMouseButtonPressed((Raylib_cs.MouseButton)button)) ? pull
                : Array.Exists(Buttons, button => Raylib.IsMouseButtonReleased((Raylib_cs.MouseButton)button))
                    && Vector2.Distance(pull, Raylib.GetMousePosition()) < 1 ? Raylib.GetMouseDelta()
                : Vector2.Zero;
        }
    }

    public static void Read()
    {
        foreach (var button in Buttons)
        {
            Read(button);
        }

        // The queue of keys, unlike their state, keeps every press.
        for (var key = (Key)Raylib.GetKeyPressed(); key != 0; key = (Key)Raylib.GetKeyPressed())
        {
            if (WindowFrame.TogglesFullScreen((KeyboardKey)key))
            {
                WindowFrame.ToggleFullScreen();
            }
            else if (Enum.IsDefined(key))
            {
                Input.Post(new InputEvent.KeyChanged(key, true));
                PostIf(Raylib.IsKeyUp((KeyboardKey)key), new InputEvent.KeyChanged(key, false));
            }
        }

        foreach (var key in Keys)
        {
            PostIf(Raylib.IsKeyReleased((KeyboardKey)key), new InputEvent.KeyChanged(key, false));
        }
    }

    private static void Read(MouseButton button)
    {
        var isReleased = Raylib.IsMouseButtonReleased((Raylib_cs.MouseButton)button);
        var isPressed = isReleased || Raylib.IsMouseButtonPressed((Raylib_cs.MouseButton)button);
        PostIf(isPressed && Held.Add(button), new InputEvent.MouseChanged(button, true));
        PostIf(isReleased && Held.Remove(button), new InputEvent.MouseChanged(button, false));
        WatchForRelease(button);
    }

    /// <summary>
    /// Raylib keeps each button a second time as a finger, and tells of a release when either comes up. A finger that is
    /// always down therefore gives away every release, also that of a press which was never seen.
    /// </summary>
    private static unsafe void WatchForRelease(MouseButton button)
    {
        var finger = new AutomationEvent { Type = TouchDown };
        finger.Params[0] = (int)button;
        Raylib.PlayAutomationEvent(finger);
    }

    private static void PostIf(bool happened, InputEvent inputEvent)
    {
        if (happened)
        {
            Input.Post(inputEvent);
        }
    }
}
