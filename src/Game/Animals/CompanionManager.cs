namespace Bramblemane.Game;

/// <summary>Knows the breeds of companions and what belongs to them.</summary>
public sealed class CompanionManager : Component;
