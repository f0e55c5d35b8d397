namespace Bramblemane.Game;

/// <summary>Marks a place where a trap may lie.</summary>
public sealed class TrapPoint : Component;
