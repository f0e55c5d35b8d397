namespace Bramblemane.Game;

/// <summary>Marks a place on the map of the country while one of its shops has something that the player has not seen.</summary>
public sealed class SaltStoneOverWorldPip : Component
{
    [Inject]
    private VendorManager _vendorManager = null!;

    [Sibling]
    private OverWorldMapItem _item = null!;

    [Required]
    [Authored]
    private SpriteRenderer _pip = null!;

    private StoreAsset[] _stores = [];

    protected override void OnStart()
    {
        _pip.Enabled = false;
        if (_item.IsUnlocked)
        {
            _stores = [.. Ways.FindStores(_item.SceneInfo)];
            _pip.Enabled = _stores.Any(_vendorManager.HasUnseenInStore);
            this.Listen<Vendors.StoreUpdated>(OnStoreUpdated);
        }
    }

    private void OnStoreUpdated(Vendors.StoreUpdated updated) =>
        _pip.Enabled |= _stores.Contains(updated.Store) && _vendorManager.HasUnseenInStore(updated.Store);
}
