namespace Bramblemane.Game;

/// <summary>A track of trust with one kind of animal: levels, the points they take and what they give.</summary>
public sealed partial class Harmony : IdentifiedAsset;
