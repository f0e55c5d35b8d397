namespace Bramblemane.Game;

/// <summary>A quest as it is written.</summary>
public sealed class Quest2Asset : IdentifiedAsset;
