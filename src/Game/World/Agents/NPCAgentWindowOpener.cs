/*
 * Opens the authored window when activated and does nothing when none is set; unlike a vendor, it
 * hands the window no data.
 */
namespace Bramblemane.Game;

/// <summary>Opens a window.</summary>
public sealed class NPCAgentWindowOpener : NPCAgent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private WindowHandle? _window;

    public override InteractionType InteractionType => InteractionType.Talk;

    public override void Activate()
    {
        if (_window is { } window)
        {
            _uiManager.OpenWindow(window);
        }
    }
}
