namespace Bramblemane.Game;

/// <summary>A kind of animal with its tiers and speeds.</summary>
public sealed class Species : IdentifiedAsset;
