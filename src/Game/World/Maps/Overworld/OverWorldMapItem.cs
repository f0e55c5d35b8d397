namespace Bramblemane.Game;

/// <summary>A place on the map of the whole country: its name, and a lock while it is not open.</summary>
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

    protected override void OnWake()
    {
        (_text.Text, _text.Color, _lock.ActiveSelf) = (_scene.HumanName, IsUnlocked ? Rgba.White : LockedColor, !IsUnlocked);
        SceneObject.ActiveSelf = IsPlayerOn || !_scene.OverWorldMap.OnlyShowWhenSceneLoaded;
    }
}
