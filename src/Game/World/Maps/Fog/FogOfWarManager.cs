namespace Bramblemane.Game;

/// <summary>
/// Remembers where the player has been, in cells of a grid over the area, and keeps the rest under fog. The fog is a sheet of
/// tiles, one metre each, that hangs between the map's camera and the ground.
/// </summary>
public sealed class FogOfWarManager : Component
{
    private const float AboveCanvas = 3;

    private readonly HashSet<(int Column, int Row)> _quadsToHide = [];

    [Authored]
    [Required]
    private FogOfWar _mapFog = null!;

    /// <summary>How many tiles are cleared around a cell.</summary>
    [Authored]
    private int _radiusAroundCell;

    /// <summary>Saves name cells by number: change neither count once the game is out.</summary>
    [Authored]
    private int _numColumns = 2;

    [Authored]
    private int _numRows = 2;

    /// <summary>In tiles: the border that stays in an area without discovery.</summary>
    [Authored]
    private Vector2 _padding;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    private LevelMapCamera? _levelMapCamera;
    private Bounds _discoverableBounds;
    private Vector2 _meshSize;
    private Vector3 _initialPosition;

    /// <summary>Tiles for a metre of ground.</summary>
    private float _worldToScreenScale;

    /// <summary>The area is known from the start, and nothing is saved.</summary>
    public bool ClearCenter { get; private set; }

    private LevelMapController Discoveries => _userManager.LocalUser.LevelMap;

    private SceneAsset Scene => _gameLevel.SceneInformation!;

    private Vector2 CellSize => new(_discoverableBounds.Size.X / _numColumns, _discoverableBounds.Size.Z / _numRows);

    /// <summary>The camera stands above the middle of <paramref name="viewBounds"/>.</summary>
    public void Setup(LevelMapCamera camera, Bounds viewBounds, bool clearCenter)
    {
        (_levelMapCamera, _discoverableBounds, ClearCenter) = (camera, viewBounds, clearCenter);
        _initialPosition = camera.GlobalPosition with { Y = camera.CanvasPositionY + AboveCanvas };
        _meshSize = CalculateSizeBasedOnFOV.Get(camera.GlobalPosition, _initialPosition, camera.FieldOfView);
        _worldToScreenScale = (camera.GlobalPosition.Y - _initialPosition.Y) / camera.Height;
        if (clearCenter)
        {
            FreeCenter(_padding);
            return;
        }

        this.Listen<Scenes.ChangedEvent>(OnScenesChanged);
    }

    public void Show()
    {
        _mapFog.Transform.SetPose(_initialPosition, Turn.Yaw(_levelMapCamera!.Yaw));
        _mapFog.Draw(_meshSize, _quadsToHide);
    }

    public void Hide() => _mapFog.Clear();

    /// <summary>Moves the fog along: it hangs near the camera and would otherwise seem to slide faster than the ground.</summary>
    /// <param name="delta">How far the middle of the map lies from the camera, east and north.</param>
    public void UpdatePosition(Vector2 delta) =>
        _mapFog.Transform.Position = _initialPosition - (new Vector3(delta.X, 0, delta.Y) * (1 - _worldToScreenScale));

    /// <summary>True where no fog is drawn.</summary>
    public bool IsAreaDiscovered(Vector3 position) => ClearCenter
        || (Vector2.Round(GetScreenPosition(position)) is var tile && _quadsToHide.Contains(((int)tile.X, (int)tile.Y)));

    public void UpdatePlayerPosition(bool forceUpdate)
    {
        if (_levelMapCamera is not null && !_mapFog.IsShown && !ClearCenter
            && _gameLevel.Player is { } player && (forceUpdate || !player.Controller.IsStandingStill))
        {
            UpdateDiscoveredCells(player.Transform.Position);
        }
    }

    /// <summary>Null outside the area.</summary>
    public int? FindGridCellByPosition(Vector3 position)
    {
        var way = position - _discoverableBounds.Min;
        var (column, row) = ((int)MathF.Floor(way.X / CellSize.X), (int)MathF.Floor(way.Z / CellSize.Y));
        return column >= 0 && column < _numColumns && row >= 0 && row < _numRows ? column + (row * _numColumns) : null;
    }

    public void ClearAll() => FreeCenter(Vector2.Zero);

    protected override void OnStep() => UpdatePlayerPosition(forceUpdate: false);

    /// <summary>Only by now does the player stand at the place of arrival.</summary>
    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type != Scenes.ChangedEvent.EventType.Complete)
        {
            return;
        }

        foreach (var cell in Discoveries.GetDiscoveredCells(Scene))
        {
            ClearFogAroundPoint(cell);
        }

        UpdatePlayerPosition(forceUpdate: true);
    }

    private void UpdateDiscoveredCells(Vector3 position)
    {
        if (FindGridCellByPosition(position) is { } cell && !Discoveries.IsCellDiscoveredInScene(Scene, cell))
        {
            Discoveries.AddDiscoveredCell(Scene, cell);
            ClearFogAroundPoint(cell);
        }
    }

    /// <summary>The column and row of the tile that hides a point of the ground.</summary>
    private Vector2 GetScreenPosition(Vector3 position)
    {
        var way = Vector3.Transform(position - _discoverableBounds.Center, Turn.Yaw(-_levelMapCamera!.Yaw));
        return (_meshSize / 2) + (new Vector2(way.X, way.Z) * _worldToScreenScale);
    }

    private void ClearFogAroundPoint(int cell)
    {
        var middle = new Vector2((cell % _numColumns) + 0.5f, (cell / _numColumns) + 0.5f) * CellSize;
        var center = GetScreenPosition(_discoverableBounds.Min + new Vector3(middle.X, 0, middle.Y));
        var radius = (MathF.Max(CellSize.X, CellSize.Y) * _worldToScreenScale) + _radiusAroundCell;
        Clear(Rect.Between(center - new Vector2(radius), center + new Vector2(radius)), tile => Vector2.Distance(tile, center) < radius);
    }

    private void FreeCenter(Vector2 padding)
    {
        if (_levelMapCamera is not null)
        {
            var (one, other) = (GetScreenPosition(_discoverableBounds.Min), GetScreenPosition(_discoverableBounds.Max));
            Clear(Rect.Between(Vector2.Min(one, other) + padding, Vector2.Max(one, other) - padding), _ => true);
        }
    }

    private void Clear(Rect tiles, Func<Vector2, bool> isCleared)
    {
        for (var row = (int)tiles.YMin; row <= tiles.YMax; row++)
        {
            for (var column = (int)tiles.XMin; column <= tiles.XMax; column++)
            {
                if (isCleared(new Vector2(column, row)))
                {
                    _quadsToHide.Add((column, row));
                }
            }
        }
    }
}
