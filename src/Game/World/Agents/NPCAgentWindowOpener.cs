namespace Bramblemane.Game;

/// <summary>Opens a window.</summary>
public sealed class NPCAgentWindowOpener : NPCAgent
{
    private readonly Injected<UIManager> _uiManager = new();

    [Required]
    [Authored]
    private WindowHandle? _window;

    public override InteractionType InteractionType => InteractionType.Talk;

    public override void Activate()
    {
        if (_window is { } window)
        {
            _uiManager.Required.OpenWindow(window);
        }
    }
}
