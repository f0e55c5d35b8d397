namespace Bramblemane.Game;

/// <summary>Knows what the vendors sell and what of it is new.</summary>
public sealed class VendorManager : Component, IInjectable
{
    [Inject]
    private UserManager _userManager = null!;

    public void OnBindComplete() => this.Inject();

    public bool HasUnseenInStore(StoreAsset store) =>
        _userManager.LocalUser.VendorItemsController.HasUnseenInList(store.LocalItems);

    public void AddWholeStoreAsSeen(StoreAsset store) =>
        Array.ForEach(store.LocalItems, _userManager.LocalUser.VendorItemsController.AddSeenItem);
}
