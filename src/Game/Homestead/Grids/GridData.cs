namespace Bramblemane.Game;

/// <summary>A piece of the player's own ground, as it is when the player first comes there.</summary>
public sealed class GridData : IdentifiedAsset
{
    public const float CellSize = 0.5f;

    private readonly List<string> _assetIds = [];
    private readonly List<SavedGridObject> _objectsInGrid = [];

    /// <summary>The corner of the first cell, in the world.</summary>
    public Vector3 AnchorPoint;

    /// <summary>Cells along x.</summary>
    public int RowCount = 100;

    /// <summary>Cells along z.</summary>
    public int ColumnCount = 100;

    /// <summary>Nothing can be done there until it has been unlocked.</summary>
    public bool StartsLocked;

    public bool Indoors;

    [Authored]
    private GridConfigurator.ObjectInGrid[] _layout = [];

    public IReadOnlyList<SavedGridObject> ObjectsInGrid => _objectsInGrid;

    public SavedGridObject HouseObject { get; private set; }

    public bool HasHouse => HouseObject != default;

    public string GetIdByIndex(int index) => _assetIds[index];

    public string GetIdByObject(SavedGridObject saved) => _assetIds[saved.IndexInAssetIds];

    public bool IsCellOutOfBounds(int x, int y) => x < 0 || y < 0 || x >= RowCount || y >= ColumnCount;

    /// <summary>Takes a layout in place of the one it had.</summary>
    public void AddObjectsInGrid(IEnumerable<GridConfigurator.ObjectInGrid> objects)
    {
        _objectsInGrid.Clear();
        _assetIds.Clear();
        HouseObject = default;
        foreach (var line in objects)
        {
            if (!_assetIds.Contains(line.Item.Id))
            {
                _assetIds.Add(line.Item.Id);
            }

            var index = _assetIds.IndexOf(line.Item.Id);
            _objectsInGrid.AddRange(line.Fills.Cells().Select(cell => new SavedGridObject(index, line.Y + cell.Y, line.X + cell.X, line.Rotations)));
            if (GridObject.TypeOf(line.Item) == GridObjectType.House)
            {
                HouseObject = _objectsInGrid[^1];
            }
        }
    }

    protected override void OnLoaded()
    {
        base.OnLoaded();
        AddObjectsInGrid(_layout.Where(line => line.Item is not null));
    }

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        var taken = new HashSet<GridPosition>();
        foreach (var line in _layout)
        {
            if (line.Item?.TemplateWorld?.Pattern.Get<GridObject>() is not { } pattern)
            {
                check.Problem("layout", $"\"{line.Item?.Name}\" has no template with a {nameof(GridObject)}");
                continue;
            }

            var size = pattern.SizeAfter(line.Rotations);
            var corner = GridUtils.FootprintMinValues(new(line.X, line.Y), size);
            var cells = line.Fills.Cells().SelectMany(copy => size.Cells().Select(foot => corner + copy + foot)).ToArray();
            var what = $"\"{line.Item.Name}\" at ({line.X}, {line.Y})";
            check.Require(!cells.Any(cell => IsCellOutOfBounds(cell.X, cell.Y)), "layout", $"{what} reaches over the edge");
            check.Require(cells.All(taken.Add), "layout", $"{what} stands in something else");
        }
    }

    /// <summary>One object of the first layout, by the cell of its pivot.</summary>
    public readonly record struct SavedGridObject(int IndexInAssetIds, int Y, int X, int Rotation)
    {
        public GridPosition GridPosition => new(X, Y);
    }
}
