namespace Bramblemane.Game;

/// <summary>A place on the map of the whole country: its name, and a lock while nobody can travel there.</summary>
public sealed class OverWorldMapItem : Component
{
    private static readonly Rgba LockedColor = new(0.5f, 0.5f, 0.5f, 1);

    [Authored]
    [Required]
    private SceneAsset _scene = null!;

    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private SceneObject _lock = null!;

    /// <summary>Tells that the current quest goes on there.</summary>
    [Authored]
    [Required]
    private SceneObject _goal = null!;

    /// <summary>Says that the place has not opened yet.</summary>
    [Authored]
    [Required]
    private WindowHandle _shut = null!;

    /// <summary>Says how one gets to an open place that no road leads to.</summary>
    [Authored]
    [Required]
    private WindowHandle _noRoad = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>Where the rider stands while the player is there.</summary>
    [Authored]
    [Required]
    public Transform PlayerAnchor { get; private set; } = null!;

    public SceneAsset SceneInfo => _scene;

    public bool IsPlayerOn => _sceneManager.IsActive(_scene);

    public bool IsUnlocked => IsPlayerOn || _userManager.LocalUser.Areas.IsOpen(_scene);

    /// <summary>Null for a place that a click leads to.</summary>
    public WindowHandle? WhyClosed => !IsUnlocked ? _shut : IsPlayerOn || _scene.OverWorldMap.CanTravelTo ? null : _noRoad;

    protected override void OnWake()
    {
        var isClosed = WhyClosed is not null;
        (_text.Text, _text.Color, _lock.ActiveSelf) = (_scene.HumanName, isClosed ? LockedColor : Rgba.White, isClosed);
        _goal.ActiveSelf = !IsPlayerOn && IsGoal(_userManager.LocalUser.Quests2);
        SceneObject.ActiveSelf = IsPlayerOn || !_scene.OverWorldMap.OnlyShowWhenSceneLoaded;
    }

    private bool IsGoal(Quests2Controller quests) =>
        quests.GetCurrentQuest() is { } quest && quests.GetOpenTasks(quest).Any(task => Ways.FindArea(task) == _scene);
}
