/*
 * Opens the authored window for this vendor's store and keeps the marker in line with what the
 * vendor manager holds as unseen. The marker is set at the start, switched on by updates of this
 * store, and switched off when the window closes, which also records the whole store as seen.
 */
namespace Bramblemane.Game;

/// <summary>Opens a vendor's store, and shows a marker while there is something in it that the player has not seen.</summary>
public sealed class NPCAgentVendor : NPCAgent, IChecksContent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private VendorManager _vendorManager = null!;

    [Required]
    [Authored]
    private WindowHandle _storeWindow = null!;

    [Required]
    [Authored]
    private SpriteRenderer _newItemPip = null!;

    [Required]
    [Authored]
    public StoreAsset StoreAsset { get; private set; } = null!;

    public bool HasUnseenRecipes => _vendorManager.HasUnseenInStore(StoreAsset);

    /// <summary>
    /// The cast relies on the window being a store's, which CheckContent verifies. If no window
    /// comes back, nothing is subscribed and the marker stays as it is.
    /// </summary>
    public override void Activate() =>
        _uiManager.OpenWindow(_storeWindow, window => ((IStoreWindow)window).SetupStore(StoreAsset))?.OnWindowClosed += OnStoreClosed;

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        // A missing handle, template or window passes this check; what is reported is a window of
        // the wrong kind.
        if (_storeWindow?.Template?.Pattern.Get<Window>() is not (null or IStoreWindow))
        {
            report("storeWindow", "must be the window of a store");
        }
    }

    protected override void OnStart()
    {
        _newItemPip.Enabled = HasUnseenRecipes;
        this.Listen<Vendors.StoreUpdated>(OnStoreUpdated);
    }

    /// <summary>Only a look into the store takes the marker away.</summary>
    private void OnStoreUpdated(Vendors.StoreUpdated updated)
    {
        if (updated.Store == StoreAsset && HasUnseenRecipes)
        {
            _newItemPip.Enabled = true;
        }
    }

    private void OnStoreClosed(Window window)
    {
        _vendorManager.AddWholeStoreAsSeen(StoreAsset);
        _newItemPip.OrNone()?.Enabled = false;
    }
}
