/*
 * On waking, makes sure the save has an entry for each authored room and builds one Grid for each,
 * in the authored order. The other methods look grids up in that list by id, by position or by the
 * object on them. At most one unlocked grid is selected at a time, and GridSelected is raised when
 * a selection is asked for or dropped. The starting selection has to wait for a player, so it is
 * made on a scene change. Switching decorating on or off shows or hides the grids and does the
 * opposite to the player, the pets and the authored objects.
 */
namespace Bramblemane.Game;

/// <summary>Builds the grids of an area from the save, and knows which of them the player is on.</summary>
public sealed class GridController : Component
{
    private readonly List<Grid> _grids = [];
    /// <summary>
    /// True from waking until the first scene change that finds a player; it keeps later scene
    /// changes from overriding what was selected since.
    /// </summary>
    private bool _isWaitingToSelectGrid;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HomesteadManager _homesteadManager = null!;

    [Inject]
    private SidekickManager _sidekickManager = null!;

    [Authored]
    [Required]
    private Template _gridTemplate = null!;

    /// <summary>Goes with the door of whichever house stands.</summary>
    [Authored]
    private Transform? _colliderToEnterHouse;

    [Authored]
    private Transform? _spawnFromHouse;

    /// <summary>The bounds of each must hold those of the ones before it.</summary>
    [Authored]
    [Required]
    private GridBoundsCombination[] _roomGridBoundsCombinations = [];

    /// <summary>Hidden while the player decorates.</summary>
    [Authored]
    private SceneObject[] _objectsToToggle = [];

    [Authored]
    public bool ShowGrids { get; private set; } = true;

    [Authored]
    public bool ShowOccupiedCellsWhenDecorating { get; private set; } = true;

    [Authored]
    [Required]
    public Material StandardFootprintmaterial { get; private set; } = null!;

    [Authored]
    [Required]
    public Material PlacingFootPrintMaterial { get; private set; } = null!;

    public IReadOnlyList<Grid> Grids => _grids;

    public IReadOnlyList<GridBoundsCombination> GridBoundsCombinations => _roomGridBoundsCombinations;

    public Grid? SelectedGrid { get; private set; }

    public bool HasSelectedGrid => SelectedGrid is not null;

    public string? SelectedGridId => SelectedGrid?.Id;

    /// <summary>
    /// The first grid in authored order that contains the position decides. If that one is locked,
    /// or none contains it, the selection stays as it was.
    /// </summary>
    public void SelectGridAtPosition(Vector3 position)
    {
        if (_grids.Find(grid => grid.Contains(position)) is { } found)
        {
            SelectGrid(found.GridData);
        }
    }

    /// <summary>A locked grid leaves the selection as it is.</summary>
    public void SelectGrid(GridData gridData)
    {
        // A locked or unknown grid makes Find return null, and the old selection stands: with A
        // selected, asking for a locked B keeps A. The event is raised even so, with A again, or
        // with null if nothing was selected.
        SelectedGrid = _grids.Find(grid => grid.Id == gridData.Id && grid.IsUnlocked) ?? SelectedGrid;
        EventManager<Homestead.GridSelected>.Invoke(new(SelectedGrid));
    }

    /// <summary>
    /// Given a grid, this only acts while that grid is still the selected one. If the player enters
    /// B before leaving A, the late call for A finds B selected and does nothing. Without an
    /// argument it drops whatever is selected.
    /// </summary>
    public void DeselectGrid(GridData? gridData = null)
    {
        if (gridData is null || IsGridSelected(gridData))
        {
            SelectedGrid = null;
            EventManager<Homestead.GridSelected>.Invoke(new(null));
        }
    }

    public bool IsGridSelected(GridData gridData) => SelectedGridId == gridData.Id;

    /// <summary>
    /// An id with no grid here counts as locked too, because null fails the pattern.
    /// </summary>
    public bool IsGridLocked(GridData gridData) => _grids.Find(grid => grid.Id == gridData.Id) is not { IsUnlocked: true };

    /// <summary>
    /// As later bounds contain the earlier ones, the last unlocked room that has bounds gives the
    /// widest. With three rooms and the third locked, the second's are returned; null if no room
    /// qualifies.
    /// </summary>
    public BoxBounds? GetLastRoomsBoxBounds() =>
        _roomGridBoundsCombinations.LastOrDefault(room => room.BoxBounds is not null && !IsGridLocked(room.GridData))?.BoxBounds;

    public void HighlightGrid(bool highlight)
    {
        foreach (var grid in _grids.Where(grid => grid.IsUnlocked))
        {
            grid.SetGridVisible(highlight && ShowGrids);
            grid.SetOccupiedCellsVisible(highlight && ShowOccupiedCellsWhenDecorating);
        }
    }

    /// <summary>The player comes out of the house far enough from the trigger that leads in.</summary>
    public void SetHouseEntryPoint(HouseGridObject house)
    {
        if (_colliderToEnterHouse is not { } entry)
        {
            return;
        }

        entry.SetPose(house.Entrance.Position, Turn.Look(-house.Entrance.Forward));
        // Reads the pose just given to the entry, so it must come after that. The height is fixed
        // at 1, and the distance is twice the entry's z scale: 3 units for a scale of 1.5.
        _spawnFromHouse?.SetPose((entry.Position with { Y = 1 }) - (2 * entry.LocalScale.Z * Transform.Forward), entry.Rotation);
    }

    public void RemoveObjectFromGrid(GridObject gridObject, bool fromSelectedGrid)
    {
        // The id is null when no grid is selected or the object is not debris; the grid is then
        // found by asking each whether it holds the object. If none matches, nothing is removed.
        var gridId = fromSelectedGrid ? SelectedGridId : gridObject.Get<NPCDebrisGridObject>()?.GridId;
        _grids.Find(grid => gridId is null ? grid.HasObject(gridObject) : grid.Id == gridId)?.RemoveObject(gridObject);
    }

    protected override void OnWake()
    {
        this.Listen<Scenes.ChangedEvent>(OnScenesChanged);
        this.Listen<Homestead.ToggleDecorate>(OnToggleDecorate);
        foreach (var room in _roomGridBoundsCombinations)
        {
            // Only a grid new to the save gets its starting objects. Adding it again would lay,
            // and put into the bag, a second copy of each object that no longer stands on its
            // first cell.
            if (!_userManager.LocalUser.Homestead.HasGridEntry(room.GridData.Id))
            {
                _homesteadManager.AddGrid(room.GridData);
            }

            var grid = _gridTemplate.Instantiate(Transform).Require<Grid>();
            grid.Init(room.GridData, this);
            _grids.Add(grid);
        }

        _isWaitingToSelectGrid = true;
    }

    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        // Without a player yet, the flag stays set and the next scene change tries again.
        if (_isWaitingToSelectGrid && _gameLevel.Player is { } player)
        {
            _isWaitingToSelectGrid = false;
            SelectGridAtPosition(player.Transform.Position);
        }
    }

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled)
    {
        // With ShowOccupiedCellsWhenDecorating off, false is passed on, so the grid stays hidden
        // while decorating even if ShowGrids is on.
        HighlightGrid(toggled.IsDecorating && ShowOccupiedCellsWhenDecorating);
        Array.ForEach(_objectsToToggle, hidden => hidden.ActiveSelf = !toggled.IsDecorating);

        // Hiding the player's horse leaves the rider visible, who would sit on nothing.
        _gameLevel.Player?.Display.IsShown = !toggled.IsDecorating;
        _gameLevel.TogglePlayerAndPets(!toggled.IsDecorating);
        _sidekickManager.SendAway(toggled.IsDecorating, instant: true);
    }

    /// <summary>A grid, and how far the decorating camera may go once it is unlocked.</summary>
    public sealed class GridBoundsCombination
    {
        [Required]
        public GridData GridData = null!;

        public BoxBounds? BoxBounds;
    }
}
