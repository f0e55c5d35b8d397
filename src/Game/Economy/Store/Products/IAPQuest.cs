/*
 * Joins a catalog item, which gives the id, with an asset, which gives the texts and, through its
 * quest component, the quest and its rewards.
 */
namespace Bramblemane.Game;

/// <summary>A quest that is sold, for real money or for gems. Owning its item marks it as bought.</summary>
public sealed class IAPQuest(AssetDBEntryAsset asset, uint priceHardCurrency, CatalogItem catalogItem, uint price, IAPItem.CustomData data)
    : IAPItemBundle(catalogItem, price, CurrencyCodes.RealMoney, data)
{
    public AssetDBEntryAsset Asset => asset;

    /// <summary>
    /// The asset must carry this component; StoreCatalogue picks only assets that do.
    /// </summary>
    public AssetDBIAPQuestComponent Component { get; } = asset.GetComponent<AssetDBIAPQuestComponent>()!;

    /// <summary>
    /// Kept apart from Price, which is in real money. Either is 0 when the quest is sold only for
    /// the other.
    /// </summary>
    public uint PriceHardCurrency => priceHardCurrency;

    public override string DisplayName => asset.HumanName;

    public override string Description => asset.HumanDescription;

    public Quest2Asset Quest => Component.IapQuest!;

    public IReadOnlyList<AssetDBEntryAsset> Rewards => Component.Rewards;

    public HorseBreed? RewardBreed => Component.RewardBreed;

    public HorseDataInstance? HorseData => Component.HorseData;

    public BaseScreenshotterAsset? RewardBreedCloseupScreenshot => Component.RewardBreedCloseupScreenshot;

    public IReadOnlyList<LocalizationKey> DescriptionKeys => Component.DescriptionKeys;
}
