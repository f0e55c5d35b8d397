namespace Bramblemane.Game;

/// <summary>The hub of a small wild animal.</summary>
public sealed class Critter : Component;
