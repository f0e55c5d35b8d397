namespace Bramblemane.Game;

/// <summary>Takes the player from one game scene to another.</summary>
public sealed class SceneManager : Component;
