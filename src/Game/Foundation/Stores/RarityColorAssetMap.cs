namespace Bramblemane.Game;

/// <summary>The colour of each rarity.</summary>
public sealed class RarityColorAssetMap : AssetMapAsset<ItemRarityType, RarityColorAssetMap.RarityColor>
{
    public sealed class RarityColor
    {
        public Rgba Color;
    }
}
