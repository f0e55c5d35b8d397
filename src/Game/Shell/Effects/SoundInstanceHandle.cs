namespace Bramblemane.Game;

/// <summary>Holds a sound while it plays, so that one graph can stop what another has begun.</summary>
public sealed class SoundInstanceHandle : DataAsset
{
    public SoundInstance? Instance { get; set; }
}
