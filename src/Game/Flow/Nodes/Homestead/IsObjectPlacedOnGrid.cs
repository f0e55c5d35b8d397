namespace Bramblemane.Game;

/// <summary>Whether an item stands on the homestead.</summary>
public sealed class IsObjectPlacedOnGrid : FlowBaseNode
{
    public Input<AssetDBEntryAsset> Item;

    /// <summary>All of them when none is named.</summary>
    public GridData[] Grids = [];

    [Output]
    public bool IsObjectOnGrids => Item.Read() is { } item && (Grids.Length == 0
        ? User.Homestead.GetNumbersOfItemPlaced(item) > 0
        : Array.Exists(Grids, grid => User.Homestead.HasItemOnGrid(grid, item)));
}
