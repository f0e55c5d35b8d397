namespace Bramblemane.Game;

/// <summary>What one vendor sells.</summary>
public sealed class StoreAsset : IdentifiedAsset
{
    /// <summary>The backend's store whose goods are added while there is a connection; empty for a vendor without one.</summary>
    [Authored]
    private string _backendStoreId = "";

    /// <summary>What stands over the door.</summary>
    public LocalizationKey? Title;

    public Sprite? Icon;

    [Required]
    public ItemCategoryAsset? Categories;

    public AssetDBEntryAsset[] LocalItems = [];

    public StoreConditional[] LocalConditionals = [];

    public string StoreId => _backendStoreId;

    protected override void Check(ContentCheck check)
    {
        var shelf = Assets.AllOf<BackendStore>().FirstOrDefault(store => store.Id == StoreId);
        check.Require(StoreId.Length == 0 || shelf is not null, "backendStoreId", $"the server has no store \"{StoreId}\"");
        CheckGoods(check, "backendStoreId", shelf?.Offers.Select(offer => offer.Item) ?? []);
        CheckGoods(check, nameof(LocalItems), LocalItems);
        CheckGoods(check, nameof(LocalConditionals), LocalConditionals.SelectMany(group => group.Items));
    }

    private void CheckGoods(ContentCheck check, string field, IEnumerable<AssetDBEntryAsset?> goods)
    {
        foreach (var item in goods.OfType<AssetDBEntryAsset>())
        {
            if (!item.TryGetComponent<AssetDBShoppingComponent>(out var shopping))
            {
                check.Problem(field, $"{item.Name} has no price");
            }
            else if (Categories is { } tabs && !tabs.Order.Any(shopping.HasTag))
            {
                check.Problem(field, $"{item.Name} belongs to no tab of {tabs.Name}");
            }
        }
    }

    /// <summary>More goods, as long as the story says so.</summary>
    public sealed class StoreConditional
    {
        [Required]
        public StorageParameterBool? Condition;

        public AssetDBEntryAsset[] Items = [];
    }
}
