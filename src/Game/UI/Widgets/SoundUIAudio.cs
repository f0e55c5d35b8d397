/*
 * Turns waking, disabling and clicks into event types and hands them to Handle, which compares
 * them with the two authored ones to play or stop. The instance last started is kept in a field,
 * so that a stop event or the destruction can reach it.
 */
namespace Bramblemane.Game;

/// <summary>Sounds when its element appears, is clicked or goes.</summary>
[OnRectangle]
public sealed class SoundUIAudio : Component, IPointerClick
{
    [Required]
    [Authored]
    private SoundEvent _eventHandle = null!;

    [Authored]
    private EventType _playEvent;

    [Authored]
    private EventType _stopEvent;

    [Authored]
    private bool _allowFadeout;

    [Authored]
    private bool _triggerOnce;

    /// <summary>
    /// The latest instance only: a short sound that was played again has been released, and a stop
    /// event no longer reaches its earlier playing.
    /// </summary>
    private SoundInstance? _instance;
    private bool _isTriggered;

    public enum EventType
    {
        /// <summary>
        /// Handle is never called with this, so it turns the play or stop side off.
        /// </summary>
        None,
        OnAwake,
        OnDisable,
        OnClick,
    }

    public void OnPointerClick(PointerEvent pointer) => Handle(EventType.OnClick);

    protected override void OnWake() => Handle(EventType.OnAwake);

    protected override void OnDisable() => Handle(EventType.OnDisable);

    protected override void OnDestroy()
    {
        // An endless sound would outlast its element; a short one is released without a stop and
        // may play out.
        if (_eventHandle is { IsEndless: true })
        {
            _instance?.Stop(_allowFadeout);
        }

        _instance?.Release();
    }

    private void Handle(EventType type)
    {
        // Playing goes first: if both fields name the same event, it plays and never stops.
        if (type == _playEvent)
        {
            Play();
        }
        else if (type == _stopEvent)
        {
            _instance?.Stop(_allowFadeout);
            _instance?.Release();
            _instance = null;
        }
    }

    private void Play()
    {
        if (_eventHandle is null || (_triggerOnce && _isTriggered))
        {
            return;
        }

        // Each playing of a short sound ends by itself, so they may overlap; there is only one of an endless one.
        _isTriggered = true;
        if (!_eventHandle.IsEndless)
        {
            _instance?.Release();
            _instance = null;
        }

        _instance ??= Sounds.Create(_eventHandle.Path);
        _instance?.Start();
    }
}
