/*
 * Keeps a table of cells in step with the scene objects on the ground and with the player's saved
 * homestead. Init must run first: it builds the cells, puts down the blockers, loads the saved
 * entries and adds the default house if none was loaded. An object is held by its pivot cell, and
 * the other cells under it point to that pivot, so placing, removing and making room all start by
 * finding the pivot. A house may stand on blockers, which are remembered while it covers them and
 * handed back to their cells when it is removed.
 */
using Cell = Bramblemane.Game.GridConfiguration.Cell;

namespace Bramblemane.Game;

/// <summary>
/// A piece of ground that the player can decorate: its cells and what stands on them. Whatever is put on it or taken off
/// is saved at once, and nowhere but here.
/// </summary>
public sealed class Grid : Component
{
    private const float BlockerLift = 0.01f;

    /// <summary>Blockers that a house stands on; each takes its cell back when the house leaves.</summary>
    private readonly Dictionary<Cell, GridObject> _coveredBlockers = [];

    private GridController _gridController = null!;
    private Cell[,] _gridCells = null!;
    /// <summary>
    /// The pivot cell of the house, null until SetHouse has run. ReplaceHouse finds the old house
    /// through it.
    /// </summary>
    private GridPosition? _housePosition;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Sibling]
    private GridUtils _gridUtils = null!;

    [Authored]
    [Required]
    private Transform _anchorTransform = null!;

    /// <summary>The lines between the cells: a square of one metre, whose parent is stretched over the grid.</summary>
    [Authored]
    [Required]
    private Renderer _gridVisuals = null!;

    [Authored]
    [Required]
    private Transform _blockersContainer = null!;

    [Authored]
    [Required]
    private Transform _debrisContainer = null!;

    [Authored]
    [Required]
    private Transform _placeablesContainer = null!;

    public GridData GridData { get; private set; } = null!;

    public GridUtils GridUtils => _gridUtils;

    public string Id => GridData.Id;

    public bool IsInterior => GridData.Indoors;

    public bool HasHouse => _housePosition is not null;

    public int RowCount => GridData.RowCount;

    public int ColumnCount => GridData.ColumnCount;

    public bool IsUnlocked => Saved.IsGridUnlocked(GridData);

    public Vector3 GridVisualsPosition => _gridVisuals.Transform.Position;

    /// <summary>Everything that stands on it, blockers too.</summary>
    public IEnumerable<GridObject> Objects => _gridCells.Cast<Cell>().Select(cell => cell.GridObject).OfType<GridObject>();

    /// <summary>
    /// Rows run along X and columns along Z: 4 rows and 6 columns with cells of 0.5 give (2, 0, 3).
    /// </summary>
    private Vector3 Size => new Vector3(RowCount, 0, ColumnCount) * GridData.CellSize;

    private HomesteadController Saved => _userManager.LocalUser.Homestead;

    private Cell this[GridPosition position] => _gridCells[position.X, position.Y];

    public void Init(GridData gridData, GridController controller)
    {
        (GridData, _gridController) = (gridData, controller);
        SceneObject.Name = gridData.Name;
        _anchorTransform.Position = gridData.AnchorPoint;
        // Before any Create, which turns cells into world positions through these utilities.
        _gridUtils.Init(_anchorTransform, GridData.CellSize, RowCount, ColumnCount);
        StretchVisuals();

        _gridCells = new Cell[RowCount, ColumnCount];
        foreach (var (x, y) in new GridPosition(RowCount, ColumnCount).Cells())
        {
            _gridCells[x, y] = new Cell(x, y);
        }

        // Blockers go first, so that the room check for each saved piece already sees them.
        AddBlockers();
        // Works on a copy, because Load can remove entries from the save on the way.
        foreach (var entry in Saved.GetGridItemEntries(Id)!.ToArray())
        {
            Load(entry);
        }

        // Only when no saved house was loaded. This one is not in the save yet, so it is placed as
        // not loaded and gets written there.
        if (gridData.HasHouse && !HasHouse)
        {
            var saved = gridData.HouseObject;
            SetHouse(Create(_assetDBManager.GetById(gridData.GetIdByObject(saved))!, saved.GridPosition, saved.Rotation), isLoaded: false);
        }
    }

    /// <summary>Whether the point lies over the grid or on its edge.</summary>
    public bool Contains(Vector3 position) => Bounds.Around(GridVisualsPosition.Flattened(), Size / 2).Contains(position.Flattened());

    /// <summary>
    /// Each cell of the footprint must be inside the grid and free. No exception is made for the
    /// object's own cells, so it has to be off the grid when this is asked.
    /// </summary>
    public bool CanPlaceObject(GridObject gridObject) => gridObject.GetFootprintWorldPositions().All(IsFreeAt);

    public bool IsFreeAt(Vector3 position)
    {
        var (x, y) = _gridUtils.GetGridPosition(position);
        return !IsCellOccupiedOrOutOfBounds(x, y);
    }

    /// <summary>
    /// The bounds come first, since the table cannot be indexed outside them; a cell beyond the
    /// edge counts as taken.
    /// </summary>
    public bool IsCellOccupiedOrOutOfBounds(int x, int y) => GridData.IsCellOutOfBounds(x, y) || _gridCells[x, y].IsOccupied;

    /// <summary>Whether the object is over this grid, be it placed or not.</summary>
    public bool HasObject(GridObject gridObject)
    {
        var (x, y) = _gridUtils.GetGridPosition(gridObject.Transform.Position);
        return !GridData.IsCellOutOfBounds(x, y);
    }

    /// <summary>
    /// Puts the object into the cells under its present position, so it must be rotated and moved
    /// there beforehand. Without removeExistingObjects the pieces in the way are not put away, and
    /// room has to be checked first, as LoadPiece does. Pass dontSavePlacement for what is in the
    /// save already or, like blockers, must not get there.
    /// </summary>
    public void PlaceObject(GridObject gridObject, Transform? container = null, bool removeExistingObjects = false, bool dontSavePlacement = false)
    {
        var pivot = this[_gridUtils.GetGridPositionAdjustedForBounds(gridObject)];
        var cells = CellsUnder(gridObject, pivot.Position).ToArray();
        // Before the cells are marked, because MakeRoom needs their old parents to find what stood
        // there.
        foreach (var cell in cells)
        {
            MakeRoom(cell, gridObject, removeExistingObjects);
        }

        Array.ForEach(cells, cell => cell.SetOccupiedByParent(pivot));
        pivot.Occupy(gridObject);
        gridObject.Transform.SetParent(container ?? _placeablesContainer);
        if (!dontSavePlacement)
        {
            // Saved under the pivot, the same position by which RemoveObject later looks the entry
            // up.
            Saved.AddItemToGrid(Id, gridObject.AssetData!.Id, pivot.Position, gridObject.Rotations);
        }
    }

    public void RemoveObject(GridObject gridObject) => RemoveObjectAtPosition(_gridUtils.GetGridPositionAdjustedForBounds(gridObject), gridObject);

    /// <summary>The object itself lives on, for the caller to move or destroy.</summary>
    public void RemoveObjectAtPosition(GridPosition position, GridObject gridObject)
    {
        // The save decides: if it holds no such entry, the cells and the object's parent are left
        // as they were.
        if (!Saved.RemoveItemFromGrid(GridData, gridObject.AssetData!, position))
        {
            Log.E(gridObject.AssetData!.HumanName, "was not saved on position", position, "at grid", GridData.Name);
            return;
        }

        foreach (var cell in CellsUnder(gridObject, position))
        {
            cell.Clear();
            // The cell is cleared first and then given back to the blocker that the house had
            // covered, so it does not become free ground.
            if (_coveredBlockers.Remove(cell, out var blocker))
            {
                cell.Occupy(blocker);
            }
        }

        gridObject.Transform.SetParent(null);
    }

    /// <summary>Whatever stands where the new house needs room is put away.</summary>
    public void ReplaceHouse(HouseGridObject newHouse)
    {
        var position = _housePosition ?? throw new InvalidOperationException($"{GridData} has no house to replace.");
        var old = this[position].GridObject!;
        // The old house must leave first, as MakeRoom puts away only debris and placeables. This
        // also gives covered blockers back to their cells, where the new house finds and covers
        // them again.
        RemoveObject(old);
        old.SceneObject.Destroy();
        // Turned before it is positioned, because its footprint decides both how far it must shift
        // to stay within the grid and where its centre lies. The pivot can therefore differ from
        // the old one, and SetHouse records it anew.
        newHouse.RotateMultiple(old.Rotations);
        newHouse.Transform.Position = _gridUtils.GetWorldPosition(_gridUtils.AdjustForFootPrintsOutOfBounds(newHouse, position), newHouse);
        SetHouse(newHouse, isLoaded: false);
        SetOccupiedCellsVisible(_gridController.ShowOccupiedCellsWhenDecorating);
    }

    public void SetGridVisible(bool visible) => _gridVisuals.Enabled = visible;

    public void SetOccupiedCellsVisible(bool visible)
    {
        foreach (var gridObject in Objects)
        {
            gridObject.ShowFootprint(visible);
        }

        // The house marks those cells itself.
        foreach (var blocker in _coveredBlockers.Values)
        {
            // Comes after the loop above, so that a covered blocker ends up hidden whatever the
            // loop did.
            blocker.ShowFootprint(false);
        }
    }

    private void StretchVisuals()
    {
        var plane = _gridVisuals.Transform.Parent!;
        // The anchor is a corner of the grid, so half the size leads to its middle: with a size of
        // (2, 0, 3) the plane moves by (1, 0, 1.5).
        plane.Position = GridData.AnchorPoint + (Size / 2);
        // Size has no height, and a scale of 0 would flatten the plane's Y axis.
        plane.LocalScale = Size with { Y = 1 };
        var material = _gridVisuals.OwnMaterial()!;
        material.SetNumber("rows", RowCount);
        material.SetNumber("columns", ColumnCount);
        SetGridVisible(false);
    }

    private void AddBlockers()
    {
        foreach (var saved in GridData.ObjectsInGrid.Where(saved => GridUtils.IsBlocker(GridData.GetIdByObject(saved))))
        {
            var blocker = Create(_assetDBManager.GetById(GridUtils.BlockerId)!, saved.GridPosition, rotations: 0);
            blocker.Transform.Position += new Vector3(0, BlockerLift, 0);
            PlaceObject(blocker, _blockersContainer, dontSavePlacement: true);
        }
    }

    private void Load(HomesteadModel.GridItemEntry entry)
    {
        // An unknown item is skipped but its entry stays in the save.
        if (_assetDBManager.GetById(entry.Id) is not { } item)
        {
            Log.W("The saved grid", GridData.Name, "holds the unknown item", entry.Id);
            return;
        }

        switch (GridObject.TypeOf(item))
        {
            case GridObjectType.Blocker:
                Log.E("Blocker should not be in save data!");
                break;
            // A second house, or one on a grid that has none by its data, is dropped from the save
            // without being created. This case must stay above the plain House case, which would
            // otherwise take it.
            case GridObjectType.House when HasHouse || !GridData.HasHouse:
                Saved.RemoveItemFromGrid(GridData, item, entry.Position);
                break;
            case GridObjectType.House:
                SetHouse(Create(item, entry.Position, entry.Rotations), isLoaded: true);
                break;
            case GridObjectType.Debris or GridObjectType.Placeable:
                LoadPiece(Create(item, entry.Position, entry.Rotations), entry.Position);
                break;
            default:
                Log.E("Grid Object:", item.Name, "type not set!");
                break;
        }
    }

    /// <summary>What has no room where it was saved, as on a blocker of a later layout, is spare again.</summary>
    private void LoadPiece(GridObject piece, GridPosition position)
    {
        if (!CanPlaceObject(piece))
        {
            Log.W(piece.AssetData!.Name, "has no room at", position, "of", GridData.Name, "and is put away");
            Saved.RemoveItemFromGrid(GridData, piece.AssetData, position);
            piece.SceneObject.Destroy();
            return;
        }

        // It came from the save, so it is not written again.
        PlaceObject(piece, piece.Type == GridObjectType.Debris ? _debrisContainer : _placeablesContainer, dontSavePlacement: true);
        (piece as PlaceableGridObject)?.Place(playAnimation: false);
        piece.Get<NPCDebrisGridObject>()?.Setup(Id, _gridController);
    }

    private GridObject Create(AssetDBEntryAsset item, GridPosition position, int rotations)
    {
        var gridObject = GridObject.Create(item, _gridController);
        // Turned first, since the world position is worked out from the object as it then lies.
        gridObject.RotateMultiple(rotations);
        gridObject.Transform.Position = _gridUtils.GetWorldPosition(position, gridObject);
        return gridObject;
    }

    /// <summary>
    /// The pivot is taken the same way as in PlaceObject, so _housePosition names the cell that
    /// holds the house. Debris and placeables in the way are destroyed and leave the save, even
    /// while loading.
    /// </summary>
    private void SetHouse(GridObject house, bool isLoaded)
    {
        _housePosition = _gridUtils.GetGridPositionAdjustedForBounds(house);
        PlaceObject(house, removeExistingObjects: true, dontSavePlacement: isLoaded);
        _gridController.SetHouseEntryPoint((HouseGridObject)house);
    }

    /// <summary>
    /// Adds each local cell of the footprint to its lowest corner: a corner of (2, 3) and a foot of
    /// (1, 0) give (3, 3). Cells beyond the edge are left out, so the result can be smaller than
    /// the footprint.
    /// </summary>
    private IEnumerable<Cell> CellsUnder(GridObject gridObject, GridPosition pivot)
    {
        var corner = GridUtils.FootprintMinValues(pivot, gridObject.FootprintSize);
        return gridObject.GetFootprintLocalGridPositions()
            .Select(foot => corner + foot)
            .Where(position => !GridData.IsCellOutOfBounds(position.X, position.Y))
            .Select(position => this[position]);
    }

    private void MakeRoom(Cell cell, GridObject newcomer, bool removeExistingObjects)
    {
        // A cell under a larger object only points to its pivot, and the object has to be removed
        // from there.
        var owner = cell.ParentCell ?? cell;
        if (owner.GridObject is not { } standing || standing == newcomer)
        {
            return;
        }

        if (standing.Type == GridObjectType.Blocker)
        {
            // The blocker is kept, not destroyed, and waits here until RemoveObjectAtPosition
            // clears this cell. Anything but a house is logged as an error, yet its placement goes
            // on.
            _coveredBlockers[cell] = standing;
            if (newcomer.Type != GridObjectType.House)
            {
                Log.E("Non-House Object", newcomer.AssetData!.HumanName, "was placed on blocker at position", cell.Position);
            }
        }
        else if (removeExistingObjects && standing.Type is GridObjectType.Debris or GridObjectType.Placeable)
        {
            RemoveObjectAtPosition(owner.Position, standing);
            standing.SceneObject.Destroy();
        }
    }
}
