/*
 * Opens the window of the given handle and goes on through OnClose once it has closed; both Show
 * and IsOpen throw without a handle.
 */
namespace Bramblemane.Game;

/// <summary>Opens a window that needs to be told nothing.</summary>
public sealed class WindowNode : FlowRunnerNode
{
    private readonly Injected<UIManager> _uiManager = new();

    public Input<WindowHandle> Window;

    [Later]
    public RunnerOutput OnClose;

    [Output]
    public bool IsOpen => _uiManager.Required.IsWindowOpen(GetHandle());

    [RunnerInput]
    public void Show()
    {
        var goOn = Continuation(OnClose);
        // If OpenWindow gives null, nothing is subscribed and OnClose does not run.
        _uiManager.Required.OpenWindow(GetHandle())?.OnWindowClosed += _ => goOn();
    }

    private WindowHandle GetHandle() => Window.Read() ?? throw NodeError("WindowHandle is not set.");
}
