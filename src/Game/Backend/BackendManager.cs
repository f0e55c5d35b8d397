namespace Bramblemane.Game;

/// <summary>The game's way to its server.</summary>
public sealed class BackendManager : Component;
