/*
 * Keeps the ids of looked-at items in a list that the view only reads and the controller adds to,
 * so a view over the same model sees a new id at once.
 */
namespace Bramblemane.Game;

/// <summary>The things on the vendors' shelves that the player has looked at.</summary>
public sealed class VendorItemsModel
{
    public List<string> storeItemEntries = [];
}

public class VendorSeenItemsView(VendorItemsModel model)
{
    protected VendorItemsModel Model => model;

    public bool HasSeenItems => model.storeItemEntries.Count > 0;

    public bool HasSeenItem(AssetDBEntryAsset item) => HasSeenItem(item.Id);

    public bool HasSeenItem(string id) => model.storeItemEntries.Contains(id);

    /// <summary>
    /// Stops at the first unseen item; an empty sequence gives false.
    /// </summary>
    public bool HasUnseenInList(IEnumerable<AssetDBEntryAsset> items) => items.Any(item => !HasSeenItem(item));
}

public sealed class VendorItemsController(VendorItemsModel model, DataMonitor monitor) : VendorSeenItemsView(model)
{
    public void AddSeenItem(AssetDBEntryAsset item) => AddSeenItem(item.Id);

    public void AddSeenItem(string id)
    {
        // An item seen before changes nothing, so the controller adds an id once and raises its
        // event once.
        if (HasSeenItem(id))
        {
            return;
        }

        Model.storeItemEntries.Add(id);
        EventManager<Vendors.ItemSeenEvent>.Invoke(new(id));
        monitor.SetChanged();
    }
}
