namespace Bramblemane.Game;

/// <summary>Dresses a rider.</summary>
public sealed class PlayerCustomization : CustomizerBehaviour;
