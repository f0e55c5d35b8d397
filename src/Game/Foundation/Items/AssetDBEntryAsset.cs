namespace Bramblemane.Game;

/// <summary>An item: anything the player can own, wear, eat, place or find.</summary>
public sealed class AssetDBEntryAsset : IdentifiedAsset;
