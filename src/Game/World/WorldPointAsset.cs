namespace Bramblemane.Game;

/// <summary>Names a place in an area where somebody can appear.</summary>
public sealed class WorldPointAsset : IdentifiedAsset;
