namespace Bramblemane.Game;

/// <summary>A breed within a species.</summary>
public abstract class AnimalBreed : IdentifiedAsset;
