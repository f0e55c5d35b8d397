/*
 * Keeps what stands on each of the player's grids and which locked grids have been opened. The
 * view answers straight from the saved lists; the controller changes those same lists and calls
 * SetChanged on the monitor only when something really changed. A grid needs an entry from AddGrid
 * before AddItemToGrid has any effect on it. Within a grid, an item is found by its id and
 * position together.
 */
namespace Bramblemane.Game;

/// <summary>Everything that stands on the player's own ground.</summary>
public sealed class HomesteadModel
{
    public List<GridEntry> Grids = [];

    /// <summary>Grids that began locked and no longer are.</summary>
    [IdOf(typeof(GridData))]
    public List<string> UnlockedGrids = [];

    public sealed class GridEntry
    {
        [IdOf(typeof(GridData))]
        public string Id = "";

        public List<GridItemEntry> GridItemEntries = [];

        internal GridItemEntry? Find(string itemId, GridPosition position) =>
            GridItemEntries.Find(item => item.Id == itemId && item.Position == position);
    }

    public sealed class GridItemEntry
    {
        [IdOf(typeof(AssetDBEntryAsset))]
        public string Id = "";

        public GridPosition Position;

        /// <summary>In quarter turns.</summary>
        public int Rotations;
    }
}

public class HomesteadView(HomesteadModel model)
{
    protected HomesteadModel Model => model;

    public HomesteadModel.GridEntry? GetGridEntry(string gridId) => model.Grids.Find(grid => grid.Id == gridId);

    public bool HasGridEntry(string gridId) => GetGridEntry(gridId) is not null;

    public IReadOnlyList<HomesteadModel.GridItemEntry>? GetGridItemEntries(string gridId) => GetGridEntry(gridId)?.GridItemEntries;

    /// <summary>An item that stands twice is there twice.</summary>
    public IReadOnlyList<string> GetAllPlacedItemIds() => [.. model.Grids.SelectMany(grid => grid.GridItemEntries).Select(item => item.Id)];

    public int GetNumbersOfItemPlaced(AssetDBEntryAsset asset) => GetNumbersOfItemPlaced(asset.Id);

    /// <summary>
    /// Counts copies over all grids together, and builds the whole id list anew on each call.
    /// </summary>
    public int GetNumbersOfItemPlaced(string assetId) => GetAllPlacedItemIds().Count(id => id == assetId);

    public bool HasItemAtPostion(string gridId, string itemId, GridPosition position) => GetGridEntry(gridId)?.Find(itemId, position) is not null;

    public bool HasItemOnGrid(GridData grid, AssetDBEntryAsset asset) => HasItemOnGrid(grid.Id, asset.Id);

    public bool HasItemOnGrid(string gridId, string itemId) => GetGridEntry(gridId)?.GridItemEntries.Exists(item => item.Id == itemId) == true;

    /// <summary>
    /// UnlockGrid adds no grid that starts open, so the overload by id, which looks only in the
    /// list, can answer false for a grid that this one calls unlocked.
    /// </summary>
    public bool IsGridUnlocked(GridData grid) => !grid.StartsLocked || IsGridUnlocked(grid.Id);

    public bool IsGridUnlocked(string gridId) => model.UnlockedGrids.Contains(gridId);
}

/// <summary>Places things and takes them away; moving is both.</summary>
public sealed class HomesteadController(HomesteadModel model, DataMonitor monitor) : HomesteadView(model)
{
    /// <summary>Before anything can stand on it.</summary>
    public void AddGrid(GridData gridData)
    {
        if (!HasGridEntry(gridData.Id))
        {
            Model.Grids.Add(new HomesteadModel.GridEntry { Id = gridData.Id });
            monitor.SetChanged();
        }
    }

    public void AddItemToGrid(string gridId, string itemId, GridPosition position, int rotations)
    {
        // Nothing happens when the grid has no entry or the same item already stands at this
        // position. Rotations are not compared, so turning an item takes a removal and a new
        // placing. Two different items may share a position.
        if (GetGridEntry(gridId) is { } grid && grid.Find(itemId, position) is null)
        {
            grid.GridItemEntries.Add(new HomesteadModel.GridItemEntry { Id = itemId, Position = position, Rotations = rotations });
            monitor.SetChanged();
        }
    }

    public bool RemoveItemFromGrid(GridData grid, AssetDBEntryAsset asset, GridPosition position) => RemoveItemFromGrid(grid.Id, asset.Id, position);

    /// <summary>False when it does not stand there.</summary>
    public bool RemoveItemFromGrid(string gridId, string itemId, GridPosition position)
    {
        if (GetGridEntry(gridId) is not { } grid || grid.Find(itemId, position) is not { } item)
        {
            return false;
        }

        // This removes the very object that Find returned, so other copies of the item on the grid
        // stay.
        grid.GridItemEntries.Remove(item);
        monitor.SetChanged();
        return true;
    }

    public void UnlockGrid(GridData grid)
    {
        if (!IsGridUnlocked(grid))
        {
            Model.UnlockedGrids.Add(grid.Id);
            monitor.SetChanged();
        }
    }
}
