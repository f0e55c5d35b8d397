/*
 * Shows an icon and a countdown to the next change between day and night, both refreshed in
 * OnStep. A click, or a morning that meets the stored conditions, queues the explaining window
 * through the sequence manager, while a click in the level map opens it directly. Both ways end in
 * OpenTutorial, which stores that the window was shown and so stops later mornings from opening
 * it.
 */
namespace Bramblemane.Game;

/// <summary>Tells whether it is day or night, and how long that will last.</summary>
public sealed class HUDDayNightIndicator : HUDComponent
{
    [Authored]
    [Required]
    private Image _currentTimeIcon = null!;

    [Authored]
    [Required]
    private Sprite _daySprite = null!;

    [Authored]
    [Required]
    private Sprite _nightSprite = null!;

    [Authored]
    [Required]
    private Label _timerText = null!;

    [Authored]
    [Required]
    private SequenceOrderAsset _sequenceRespawnTutorialWindow = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasShownRespawnTutorial = null!;

    /// <summary>Until it is set, no morning explains itself unasked.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _canShowNewDay = null!;

    /// <summary>Explains that every morning fills the world again.</summary>
    [Authored]
    [Required]
    [Opens<TutorialRespawnTimeWindow>]
    private WindowHandle _respawnTutorialHandle = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    /// <summary>
    /// No real count of minutes is -1, so the first step writes the text even when 0 minutes are
    /// left.
    /// </summary>
    private int _lastUpdatedMinuteSinceMidnight = -1;

    /// <summary>
    /// Pads the minutes but not the hours: 125 gives -2:05, and 45 gives -0:45.
    /// </summary>
    public static string FormatTimeLeft(int minutes) => $"-{minutes / 60}:{minutes % 60:00}";

    /// <summary>
    /// The sequence is finished only when the window closes; without that call its turn in the
    /// queue would not be given back.
    /// </summary>
    public void OnClick() =>
        _sequenceManager.Enqueue(_sequenceRespawnTutorialWindow, id => OpenTutorial().OnWindowClosed += _ => _sequenceManager.Finish(id), this);

    /// <summary>Over a map the screen is never free, so it cannot wait for that.</summary>
    public void OnClickInLevelMap() => OpenTutorial();

    protected override void OnWake()
    {
        this.Listen<GameTimeOfDay.ChangedEvent>(OnTimeOfDayChanged);
    }

    protected override void OnStep()
    {
        _currentTimeIcon.Sprite = _gameTimeManager.IsDayTime ? _daySprite : _nightSprite;
        var minutes = _gameTimeManager.TimeLeftUntilTimeChange().MinutesSinceMidnight;
        // The text is built anew only when the minute changes, not in every step.
        if (minutes != _lastUpdatedMinuteSinceMidnight)
        {
            (_lastUpdatedMinuteSinceMidnight, _timerText.Text) = (minutes, FormatTimeLeft(minutes));
        }
    }

    private void OnTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        // The stored flag is set when the window opens, not when it is queued. A player who opened
        // it by a click is therefore not shown it again by a morning.
        if (changed.ToDayTime
            && !_storageParametersManager.GetValueOrDefault(_hasShownRespawnTutorial)
            && _storageParametersManager.GetValueOrDefault(_canShowNewDay))
        {
            OnClick();
        }
    }

    private TutorialRespawnTimeWindow OpenTutorial()
    {
        _storageParametersManager.SetValue(_hasShownRespawnTutorial, true);
        // The window receives the icon and text as they stand here at that moment; this component
        // does not update them there afterwards.
        return _uiManager.OpenWindow<TutorialRespawnTimeWindow>(
            _respawnTutorialHandle, window => (window.TimeImage.Sprite, window.TimeText.Text) = (_currentTimeIcon.Sprite, _timerText.Text));
    }
}
