namespace Bramblemane.Game;

/// <summary>An area of the world and the items that are found there.</summary>
public sealed class SpawnAreaList : IdentifiedAsset;
