namespace Bramblemane.Game;

/// <summary>Stands for a sound, whatever that is at the moment; see <see cref="AudioLookup"/>.</summary>
public sealed class AudioEvent : DataAsset;
