namespace Bramblemane.Game;

/// <summary>Keeps a cell free of everything but a house. Only its foot is ever seen.</summary>
public sealed class BlockerObject : GridObject;
