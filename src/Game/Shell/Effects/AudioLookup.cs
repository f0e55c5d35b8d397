namespace Bramblemane.Game;

/// <summary>Says which sound an event stands for.</summary>
public sealed class AudioLookup : DataAsset
{
    [Required]
    public Dictionary<AudioEvent, SoundEventHandle> Entries = [];

    public SoundEventHandle? GetHandle(AudioEvent audioEvent) => Entries.GetValueOrDefault(audioEvent);
}
