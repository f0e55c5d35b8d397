using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// Posts what was done with the window's buttons and keys. Raylib only compares one frame's state with the last one's,
/// and so misses a press that began and ended between two: a tap on a touchpad, or any click while frames are slow.
/// </summary>
internal static class WindowButtons
{
    /// <summary>Kinds of automation events, for which the binding has no names.</summary>
    private const uint KeyUp = 1;
    private const uint KeyDown = 2;
    private const uint TouchDown = 15;

    private const double LongestPressElsewhere = 0.2;

    private static readonly MouseButton[] Buttons = Enum.GetValues<MouseButton>();
    private static readonly Key[] Keys = Enum.GetValues<Key>();

    /// <summary>Nothing can be written while one of these is held.</summary>
    private static readonly Key[] CommandKeys = [Key.LeftControl, Key.RightControl, Key.LeftAlt];

    /// <summary>Keys that mean the same as another one. On a Mac, the command key does what Control does elsewhere.</summary>
    private static readonly Dictionary<KeyboardKey, Key> Twins = new() { [KeyboardKey.KpEnter] = Key.Enter };

    private static readonly HashSet<MouseButton> Held = [];

    /// <summary>When the player turned to this window, from another one or from its title.</summary>
    private static double _returned;

    static WindowButtons()
    {
        if (OperatingSystem.IsMacOS())
        {
            Twins[KeyboardKey.LeftSuper] = Key.LeftControl;
            Twins[KeyboardKey.RightSuper] = Key.RightControl;
        }
    }

    /// <summary>How far the mouse, in pixels, has gone on in the frame in which a button went down or came up.</summary>
    public static Vector2 MoveSinceChange =>
        Array.Exists(Buttons, button => Raylib.IsMouseButtonPressed((Raylib_cs.MouseButton)button)) ? Pull
        : Array.Exists(Buttons, button => Raylib.IsMouseButtonReleased((Raylib_cs.MouseButton)button))
            && Vector2.Distance(Pull, Raylib.GetMousePosition()) < 1 ? Raylib.GetMouseDelta()
        : Vector2.Zero;

    /// <summary>
    /// Raylib keeps for its gestures how far a held mouse has been pulled, from nothing at each press on, and after a release
    /// where the mouse has moved to.
    /// </summary>
    private static Vector2 Pull => Raylib.GetGestureDragVector() * new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    public static void Read()
    {
        _returned = Raylib.IsCursorOnScreen() && Raylib.IsWindowFocused() ? _returned : Raylib.GetTime();
        foreach (var button in Buttons)
        {
            Read(button);
        }

        var letters = ReadLetters();
        MendCommandKeys(isWriting: letters.Count > 0);

        // The queue of keys, unlike their state, keeps every press, and tells which letters were written before Enter.
        for (var pressed = (KeyboardKey)Raylib.GetKeyPressed(); pressed != 0; pressed = (KeyboardKey)Raylib.GetKeyPressed())
        {
            if (Writes(pressed) && letters.TryDequeue(out var letter))
            {
                Input.Post(new InputEvent.TextTyped(letter));
            }

            var key = Twins.GetValueOrDefault(pressed, (Key)pressed);
            if (WindowFrame.TogglesFullScreen(pressed))
            {
                WindowFrame.ToggleFullScreen();
            }
            else if (Enum.IsDefined(key))
            {
                Input.Post(new InputEvent.KeyChanged(key, true));
                PostIf(Raylib.IsKeyUp(pressed), new InputEvent.KeyChanged(key, false));
            }
        }

        PostIf(letters.Count > 0, new InputEvent.TextTyped(string.Concat(letters)));
        foreach (var key in Keys)
        {
            PostIf(Raylib.IsKeyReleased((KeyboardKey)key), new InputEvent.KeyChanged(key, false));
        }

        foreach (var (twin, key) in Twins)
        {
            PostIf(Raylib.IsKeyReleased(twin), new InputEvent.KeyChanged(key, false));
        }
    }

    private static Queue<string> ReadLetters()
    {
        var letters = new Queue<string>();
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
        {
            letters.Enqueue(char.ConvertFromUtf32(character));
        }

        return letters;
    }

    private static bool Writes(KeyboardKey key) => key is < KeyboardKey.Escape or (>= KeyboardKey.Kp0 and <= KeyboardKey.KpAdd);

    /// <summary>
    /// After a shortcut of its own, the desktop may have kept the release of these keys to itself. That shows as soon as something
    /// is written. Their next press then looks like a repeated one.
    /// </summary>
    private static void MendCommandKeys(bool isWriting)
    {
        foreach (var key in CommandKeys)
        {
            if (isWriting && Raylib.IsKeyDown((KeyboardKey)key) && !Raylib.IsKeyPressed((KeyboardKey)key))
            {
                Play(KeyUp, (int)key);
                Input.Post(new InputEvent.KeyChanged(key, false));
            }
            else if (Raylib.IsKeyPressedRepeat((KeyboardKey)key) && Raylib.IsKeyUp((KeyboardKey)key))
            {
                Play(KeyDown, (int)key);
            }
        }
    }

    private static void Read(MouseButton button)
    {
        var isReleased = Raylib.IsMouseButtonReleased((Raylib_cs.MouseButton)button);

        // A release soon afterwards may end a press elsewhere, such as on a message that closed at once. One here would have ended
        // the earlier pull.
        var isPressed = Raylib.IsMouseButtonPressed((Raylib_cs.MouseButton)button)
            || (isReleased && (Raylib.GetTime() - _returned > LongestPressElsewhere || Pull == Vector2.Zero));
        PostIf(isPressed && Held.Add(button), new InputEvent.MouseChanged(button, true));
        PostIf(isReleased && Held.Remove(button), new InputEvent.MouseChanged(button, false));
        WatchForRelease(button);
    }

    /// <summary>
    /// Raylib keeps each button a second time as a finger, and tells of a release when either comes up. A finger that is
    /// always down therefore gives away every release, also that of a press which was never seen.
    /// </summary>
    private static void WatchForRelease(MouseButton button) => Play(TouchDown, (int)button);

    private static unsafe void Play(uint type, int control)
    {
        var played = new AutomationEvent { Type = type };
        played.Params[0] = control;
        Raylib.PlayAutomationEvent(played);
    }

    private static void PostIf(bool happened, InputEvent inputEvent)
    {
        if (happened)
        {
            Input.Post(inputEvent);
        }
    }
}
