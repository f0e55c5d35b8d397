namespace Bramblemane.Game;

/// <summary>Plays sounds at its object.</summary>
public sealed class AudioLookupPlayer : Component
{
    /// <summary>The first one that knows an event decides.</summary>
    [Authored]
    private AudioLookup[] _lookups = [];

    /// <summary>The name by which clips call for a sound.</summary>
    public void AudioEvent(AudioEvent audioEvent) => PlayEvent(audioEvent);

    public void PlayEvent(AudioEvent audioEvent)
    {
        foreach (var lookup in _lookups)
        {
            if (lookup.GetHandle(audioEvent) is { } handle)
            {
                Sounds.PlayOnce(handle.EventName, Transform.Position);
                return;
            }
        }
    }
}
