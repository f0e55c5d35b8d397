/*
 * Gives four key types their own sprite maps by closing the generic AssetMapAsset over each,
 * adding no members; the offer tags are declared alongside.
 */
namespace Bramblemane.Game;

/// <summary>What an offer of the store is praised for.</summary>
public enum IAPItemTag
{
    None,
    LimitedTime,
    New,
    Hot,
    MostPopular,
    BestValue,
}

public sealed class IAPItemTagAssetMap : AssetMapAsset<IAPItemTag, Sprite>;

public sealed class MountTierAssetMap : AssetMapAsset<SpeciesTier, Sprite>;

public sealed class RaritySpriteAssetMap : AssetMapAsset<ItemRarityType, Sprite>;

public sealed class QuestTypeSpriteAssetMap : AssetMapAsset<QuestType, Sprite>;
