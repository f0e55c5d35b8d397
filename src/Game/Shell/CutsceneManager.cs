namespace Bramblemane.Game;

/// <summary>Knows whether the player watches instead of playing.</summary>
public sealed class CutsceneManager : Component;
