namespace Bramblemane.Game;

/// <summary>Marks the village on the map of the country while one of the vendors has something that the player has not seen.</summary>
public sealed class SaltStoneOverWorldPip : Component
{
    [Inject]
    private VendorManager _vendorManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Required]
    [Authored]
    private SpriteRenderer _pip = null!;

    /// <summary>No pip shows while it is locked.</summary>
    [Required]
    [Authored]
    private SceneAsset _area = null!;

    protected override void OnStart()
    {
        _pip.Enabled = false;
        if (_userManager.LocalUser.Areas.IsOpen(_area))
        {
            _pip.Enabled = _vendorManager.HasUnseenInAnyStore();
            this.Listen<Vendors.StoreUpdated>(OnStoreUpdated);
        }
    }

    private void OnStoreUpdated(Vendors.StoreUpdated updated) => _pip.Enabled = _pip.Enabled || _vendorManager.HasUnseenInStore(updated.Store);
}
