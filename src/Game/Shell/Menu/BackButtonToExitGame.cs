namespace Bramblemane.Game;

/// <summary>Asks whether the player wants to leave when the back key is pressed and there is nothing that it could close or give up.</summary>
public sealed class BackButtonToExitGame : Component
{
    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    /// <summary>Only where animals live.</summary>
    [Inject]
    private BefriendingManager? _befriendingManager;

    [Required]
    [Authored]
    private LocalizationKey? _txtAskCloseHeader;

    [Required]
    [Authored]
    private LocalizationKey? _txtAskCloseBody;

    [Required]
    [Authored]
    private LocalizationKey? _txtAskCloseRedButton;

    [Required]
    [Authored]
    private LocalizationKey? _txtAskCloseGreenButton;

    /// <summary>Without one, leaving ends the game.</summary>
    [Authored]
    private SceneAsset? _leadsTo;

    /// <summary>The press that closed the last window must not ask as well. None while something covers the screen.</summary>
    private long? _mayAskFrom = 0;
    private Routine? _asking;

    /// <summary>In the world, the back key first ends decorating or a gesture lesson.</summary>
    private bool IsNothingOpen => GameLevel.Instance?.Player is not { } player
        || (_inputManager.IsInCharge(player.Input) && _uiManager.IsAnyHudShowing());

    private bool MayAsk => _mayAskFrom <= Clock.Step && _asking is not { HasEnded: false };

    public void AskToClose()
    {
        if (MayAsk)
        {
            _asking = StartRoutine(CoAsk());
        }
    }

    protected override void OnStart()
    {
        this.Listen<UI.ScreenFreeEvent>(OnScreenFree);
    }

    protected override void OnStep()
    {
        if (_inputManager.IsAndroidBackButtonDown && IsNothingOpen && MayAsk && _befriendingManager?.GiveUp() != true)
        {
            AskToClose();
        }
    }

    /// <summary>The press that asks must be over before there is a question that it could close.</summary>
    private IEnumerator<Wait?> CoAsk()
    {
        yield return null;
        yield return null;
        _dialogueManager.AskQuestion(
            _txtAskCloseHeader!.Text,
            _txtAskCloseBody!.Text,
            _txtAskCloseRedButton!.Text,
            _txtAskCloseGreenButton!.Text,
            onRedButton: Leave,
            onGreenButton: null,
            closeOnBackButton: true);
    }

    private void Leave()
    {
        if (_leadsTo is null)
        {
            GameHost.Quit();
            return;
        }

        _sceneManager.SwitchTo(_leadsTo);
    }

    private void OnScreenFree(UI.ScreenFreeEvent changed) => _mayAskFrom = changed.IsFree ? Clock.Step + 1 : null;
}
