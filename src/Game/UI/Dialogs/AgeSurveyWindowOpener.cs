/*
 * Queues the age survey as a step of the sequence manager unless the stored flag says it was
 * already shown. The flag is set when the survey window closes, whatever the player did in it. Ask
 * must finish its step on both paths, or the sequence would go on waiting for it.
 */
namespace Bramblemane.Game;

/// <summary>Asks the player's age once, when nothing else wants the screen.</summary>
public sealed class AgeSurveyWindowOpener : Component
{
    [Required]
    [Authored]
    private WindowHandle _surveyWindow = null!;

    /// <summary>Remembers that the player was asked.</summary>
    [Required]
    [Authored]
    private StorageParameterBool _windowBool = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    protected override void OnStart()
    {
        if (!_storageParametersManager.GetValueOrDefault(_windowBool))
        {
            _sequenceManager.Enqueue(Assets.Get<SequenceOrderAsset>(nameof(SequenceOrderType.HUD_Notification)), Ask);
        }
    }

    private void Ask(int step)
    {
        if (_uiManager.OpenWindow(_surveyWindow) is not { } window)
        {
            // No window opened, so the flag stays unset and the next start of this component
            // queues the survey again.
            _sequenceManager.Finish(step);
            return;
        }

        window.OnWindowClosed += _ =>
        {
            // Set on closing rather than on opening: a game that ends with the survey still open
            // asks again.
            _storageParametersManager.SetValue(_windowBool, true);
            _sequenceManager.Finish(step);
        };
    }
}
