namespace Bramblemane.Game;

/// <summary>What one vendor sells.</summary>
public sealed class StoreAsset : IdentifiedAsset;
