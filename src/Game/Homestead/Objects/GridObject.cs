namespace Bramblemane.Game;

/// <summary>Something that stands on a <see cref="Grid"/>, on a rectangle of whole cells that turns with it.</summary>
public class GridObject : Component
{
    private const int QuartersInTurn = 4;

    private readonly List<GridFootprint> _feet = [];

    /// <summary>In cells, before it is turned.</summary>
    [Authored]
    private GridPosition _footprintSize = new(1, 1);

    [Authored]
    [Required]
    private Template _footprintQuad = null!;

    [Authored]
    [Required]
    private Transform _footprintContainer = null!;

    /// <summary>The item it was placed from.</summary>
    public AssetDBEntryAsset? AssetData { get; set; }

    public GridObjectType Type => TypeOf(AssetData);

    public GridPosition FootprintSize => SizeAfter(Rotations);

    public IReadOnlyList<GridFootprint> Feet => _feet;

    /// <summary>Clockwise quarter turns. They are counted, since an angle read back may fall a little short of one.</summary>
    public int Rotations { get; private set; }

    protected GridController? GridController { get; private set; }

    public static GridObjectType TypeOf(AssetDBEntryAsset? item) => item?.GetComponent<AssetDBGridObjectComponent>()?.Type ?? GridObjectType.None;

    /// <summary>One more of an item, not yet on any grid.</summary>
    public static GridObject Create(AssetDBEntryAsset item, GridController controller)
    {
        var made = item.TemplateWorld?.Instantiate().Get<GridObject>()
            ?? throw new InvalidOperationException($"{item} has no template with a {nameof(GridObject)}.");
        (made.SceneObject.Name, made.AssetData, made.GridController) = (item.Name, item, controller);
        made.GenerateFootprint();
        return made;
    }

    public GridPosition SizeAfter(int rotations) => int.IsEvenInteger(rotations) ? _footprintSize : new(_footprintSize.Y, _footprintSize.X);

    public IEnumerable<Vector3> GetFootprintWorldPositions() => _feet.Select(foot => foot.Transform.Position);

    public IEnumerable<GridPosition> GetFootprintLocalGridPositions() => _feet.Select(foot => foot.LocalGridPosition);

    public void ShowFootprint(bool show) => _feet.ForEach(foot => foot.SceneObject.ActiveSelf = show);

    public void Rotate(bool clockwise)
    {
        foreach (var foot in _feet)
        {
            foot.LocalGridPosition = GridUtils.GetRotatedFootprintPosition(foot.LocalGridPosition, FootprintSize, clockwise);
        }

        Rotations = (Rotations + (clockwise ? 1 : QuartersInTurn - 1)) % QuartersInTurn;
        Transform.Rotation = Turn.Yaw(90 * Rotations);
    }

    public void RotateMultiple(int turns)
    {
        for (var done = 0; done < turns % QuartersInTurn; done++)
        {
            Rotate(clockwise: true);
        }
    }

    public void SetRotation(int rotations) => RotateMultiple(rotations - Rotations + QuartersInTurn);

    /// <summary>Not when it wakes: the same template is used for icons and previews, which need no footprint tiles.</summary>
    private void GenerateFootprint()
    {
        var corner = new Vector3(1 - _footprintSize.X, 0, 1 - _footprintSize.Y) / 2;
        foreach (var cell in _footprintSize.Cells())
        {
            var foot = _footprintQuad.Instantiate(_footprintContainer).Require<GridFootprint>();
            foot.Transform.LocalPosition = (corner + new Vector3(cell.X, 0, cell.Y)) * GridData.CellSize;
            foot.LocalGridPosition = cell;
            _feet.Add(foot);
        }

        ShowFootprint(false);
    }
}
