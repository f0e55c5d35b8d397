namespace Bramblemane.Game;

/// <summary>A piece of ground that the player can decorate.</summary>
public sealed class Grid : Component;
