/*
 * Begin notes where the dial is and where the content was laid out, then animates from the one to
 * the other, while OnStep keeps the time text up to date. RequestClose runs the same way back and
 * closes at the end. Both go through Animate, whose flag keeps a close request from cutting into a
 * running movement.
 */
namespace Bramblemane.Game;

/// <summary>Grows out of the dial of day and night, tells how long it is until the change, and shrinks back into it.</summary>
public sealed class TutorialRespawnTimeWindow : TutorialWindow
{
    private const float Seconds = 0.5f;

    [Required]
    public Image TimeImage = null!;

    [Required]
    public Label TimeText = null!;

    [Authored]
    [Required]
    private FindMeAsset _fineMeHUDRespawnTimer = null!;

    [Authored]
    [Required]
    private RectTransform _content = null!;

    [Inject]
    private FindMeManager _findMeManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    private Vector3 _startPosition;
    /// <summary>
    /// Cleared when the growing ends, but left set by the shrinking, so a second request can't
    /// start it again.
    /// </summary>
    private bool _isAnimating;
    /// <summary>
    /// Differs from every count from zero up, so the first step writes the text.
    /// </summary>
    private int _lastUpdatedMinuteSinceMidnight = -1;

    public void RequestClose()
    {
        if (!_isAnimating)
        {
            Animate(_startPosition, Vector3.Zero, Close);
        }
    }

    protected override void Begin()
    {
        CanCloseWithBackButtonAction = RequestClose;
        _startPosition = _findMeManager.Find(_fineMeHUDRespawnTimer)?.Transform.Position ?? Vector3.Zero;
        // The laid-out place and scale are the goal of the growing, so they must be read before
        // the next line overwrites them.
        var (place, scale) = (_content.Position, _content.LocalScale);
        (_content.Position, _content.LocalScale) = (_startPosition, Vector3.Zero);
        Animate(place, scale, () => _isAnimating = false);
    }

    protected override void OnStep()
    {
        var minutes = _gameTimeManager.TimeLeftUntilTimeChange().MinutesSinceMidnight;
        if (minutes != _lastUpdatedMinuteSinceMidnight)
        {
            (_lastUpdatedMinuteSinceMidnight, TimeText.Text) = (minutes, HUDDayNightIndicator.FormatTimeLeft(minutes));
        }
    }

    private void Animate(Vector3 position, Vector3 scale, Action onComplete)
    {
        _isAnimating = true;
        _content.TweenPosition(position, Seconds).Eased(Ease.InOutCubic);
        // Both tweens last equally long, so the callback hangs on just one of them and runs once.
        _content.TweenScale(scale, Seconds).Eased(Ease.InOutCubic).OnComplete(onComplete);
    }
}
