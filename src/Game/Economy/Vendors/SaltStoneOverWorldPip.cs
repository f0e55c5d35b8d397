namespace Bramblemane.Game;

/// <summary>Marks the village on the map of the country while one of the vendors has something that the player has not seen.</summary>
public sealed class SaltStoneOverWorldPip : Component
{
    [Inject]
    private VendorManager _vendorManager = null!;

    [Sibling]
    private OverWorldMapItem _item = null!;

    [Required]
    [Authored]
    private SpriteRenderer _pip = null!;

    protected override void OnStart()
    {
        _pip.Enabled = false;
        if (_item.IsUnlocked)
        {
            _pip.Enabled = _vendorManager.HasUnseenInAnyStore();
            this.Listen<Vendors.StoreUpdated>(OnStoreUpdated);
        }
    }

    private void OnStoreUpdated(Vendors.StoreUpdated updated) => _pip.Enabled = _pip.Enabled || _vendorManager.HasUnseenInStore(updated.Store);
}
