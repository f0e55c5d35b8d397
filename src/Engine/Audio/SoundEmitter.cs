namespace Bramblemane.Engine;

/// <summary>Plays a sound event at its object while that is switched on: a stream, a mill wheel, the music of a place.</summary>
public sealed class SoundEmitter : Component
{
    private SoundInstance? _instance;

    /// <summary>The event's path.</summary>
    [Authored]
    public string Event { get; set; } = "";

    /// <summary>Sounds everywhere alike, as music does.</summary>
    [Authored]
    public bool IsEverywhere { get; set; }

    protected internal override void OnEnable()
    {
        _instance = Sounds.Create(Event);
        if (!IsEverywhere)
        {
            _instance?.AttachTo(Transform);
        }

        _instance?.Start();
    }

    protected internal override void OnDisable()
    {
        _instance?.Stop();
        _instance?.Release();
        _instance = null;
    }
}
