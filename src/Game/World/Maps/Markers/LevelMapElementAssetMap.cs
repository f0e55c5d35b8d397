namespace Bramblemane.Game;

/// <summary>The icon of each kind of thing on a map.</summary>
public sealed class LevelMapElementAssetMap : AssetMapAsset<LevelMapElementType, Sprite>;
