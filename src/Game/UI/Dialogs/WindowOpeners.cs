namespace Bramblemane.Game;

/// <summary>Opens a window when its element is clicked.</summary>
[OnRectangle]
public sealed class UIWindowOpener : Component, IPointerClick
{
    private static readonly Injected<UIManager> UIManager = new();

    [Required]
    public WindowHandle Window = null!;

    public void OnPointerClick(PointerEvent pointer) => UIManager.Required.OpenWindow(Window);
}

/// <summary>Opens windows for the buttons and graphs that call it.</summary>
public sealed class WindowOpener : Component
{
    private static readonly Injected<UIManager> UIManager = new();

    public WindowHandle? DefaultWindow;

    public void OpenWindow(WindowHandle window) => UIManager.Required.OpenWindow(window);

    public void OpenDefaultWindow() => OpenWindow(DefaultWindow!);
}
