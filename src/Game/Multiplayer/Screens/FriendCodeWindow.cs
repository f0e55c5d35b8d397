namespace Bramblemane.Game;

/// <summary>The player's own code and the keypad for a friend's lead to each other, and both to the explanation.</summary>
public abstract class FriendCodeWindow : Window
{
    [Inject]
    protected BackendManager BackendManager = null!;

    [Inject]
    protected DialogueManager DialogueManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored, Required, Opens<MultiplayerTutorialWindow>]
    private WindowHandle _multiplayerTutorialWindow = null!;

    protected bool IsOnTop => _uiManager.IsOnTop(this);

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
    }

    protected void OpenTutorial() => _uiManager.OpenWindow(_multiplayerTutorialWindow);

    /// <summary>Going to and fro does not pile windows up: where the other lies below, this one makes way.</summary>
    protected void TurnTo(WindowHandle other)
    {
        if (_uiManager.IsWindowOpen(other))
        {
            Close();
        }
        else
        {
            _uiManager.OpenWindow(other);
        }
    }
}
