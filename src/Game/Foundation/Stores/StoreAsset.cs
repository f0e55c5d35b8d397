namespace Bramblemane.Game;

/// <summary>What one vendor sells.</summary>
public sealed class StoreAsset : IdentifiedAsset
{
    /// <summary>The backend's store whose goods are shown while there is a connection; empty for a vendor without one.</summary>
    [Authored]
    private string _backendStoreId = "";

    [Required]
    public ItemCategoryAsset? Categories;

    public AssetDBEntryAsset[] LocalItems = [];

    public StoreConditional[] LocalConditionals = [];

    public string StoreId => _backendStoreId;

    /// <summary>More goods, as long as the story says so.</summary>
    public sealed class StoreConditional
    {
        [Required]
        public StorageParameter? Condition;

        public AssetDBEntryAsset[] Items = [];
    }
}
