namespace Bramblemane.Game;

/// <summary>A breed of small animals that can walk beside the player.</summary>
public sealed class CompanionBreed : AnimalBreed;
