namespace Bramblemane.Game;

/// <summary>Keeps the volumes as the player set them.</summary>
public sealed class SoundManager : Component;
