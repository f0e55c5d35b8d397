namespace Bramblemane.Game;

/// <summary>Blocks all input from the player while at least one caller holds it.</summary>
public static class InputCover
{
    private static readonly Injected<InputManager> InputManager = new();
    private static readonly Injected<UIManager> UIManager = new();
    private static Window? _window;

    static InputCover()
    {
        Lock.Changed += Switch;
        RunStatics.Register(() => _window = null);
    }

    private static SharedLock Lock { get; } = new();

    /// <summary>Dispose the answer to end the block; it also ends with its owner.</summary>
    public static IDisposable Take(Living owner) => Lock.Take(owner);

    private static void Switch(bool isCovered)
    {
        if (isCovered)
        {
            // The window also tells others that the screen is not free.
            _window = UIManager.Required.OpenWindow(Assets.Get<WindowHandle>("InputCover"));
            InputManager.Required.DisableInputModule();
            return;
        }

        InputManager.Get?.EnableInputModule();
        _window.OrNone()?.Close();
        _window = null;
    }
}
