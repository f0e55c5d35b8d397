namespace Bramblemane.Game;

/// <summary>
/// The preview beside a list of items. It shows one at a time: the rider, the rider's horse, or an item by itself.
/// </summary>
[OnRectangle]
public sealed class ItemPreview : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Required]
    [Authored]
    private RTRawImageRenderer _rtRenderer = null!;

    [Required]
    [Authored]
    private Template _templatePlayer = null!;

    /// <summary>The room that a figure takes.</summary>
    [Required]
    [Authored]
    private RectTransform _viewPortPlayer = null!;

    [Required]
    [Authored]
    private RectTransform _viewPortItem = null!;

    [Required]
    [Authored]
    private RectTransform _viewPortHorse = null!;

    /// <summary>Shows an item that has a drawing instead of a model.</summary>
    [Required]
    [Authored]
    private Image _picture = null!;

    [Authored]
    private float _horseYaw = 130;

    /// <summary>Turns an item to the side from which its icon shows it.</summary>
    [Authored]
    private float _itemYaw = 24;

    private PlayerCustomization? _player;
    private HorseCustomization? _horse;
    private SceneObject? _itemOnDisplay;

    /// <summary>What is shown now.</summary>
    public SceneObject? Shown { get; private set; }

    public bool IsEmpty => Shown is null && !_picture.Enabled;

    /// <summary>Made when first asked for.</summary>
    public PlayerCustomization Player => _player ??= Keep(_templatePlayer.Instantiate(Vector3.Zero, Turn.Yaw(180))).Require<PlayerCustomization>();

    /// <summary>Made when first asked for; null while the player has no horse.</summary>
    public HorseCustomization? Horse => _horse ??= MakeHorse();

    public void ShowPlayer() => Show(Player.SceneObject, _viewPortPlayer);

    public void ShowHorse() => Show(Horse?.SceneObject, _viewPortHorse);

    /// <summary>Without an item the preview is empty.</summary>
    public void ShowItem(AssetDBEntryAsset? item)
    {
        var descriptor = item?.PictureDescription;
        var model = descriptor?.GetTemplate();
        model?.Transform.Rotation = Quaternion.Concatenate(Turn.FromDegrees(descriptor!.Rotation), Turn.Yaw(_itemYaw));
        Show(model, _viewPortItem);
        _itemOnDisplay = model;
        _picture.Sprite = model is null ? item?.SpriteUI : null;
        _picture.Enabled = _picture.Sprite is not null;
    }

    /// <summary>Takes off whatever was only tried on.</summary>
    public void RestoreCustomization()
    {
        _player?.ClearPetTag();
        _player?.ResetAll();
        _horse?.ResetAll();
    }

    private void Show(SceneObject? subject, RectTransform viewPort)
    {
        _picture.Enabled = false;
        if (subject == Shown)
        {
            return;
        }

        Shown?.ActiveSelf = false;
        _itemOnDisplay?.Destroy();
        (Shown, _itemOnDisplay) = (subject, null);
        subject?.ActiveSelf = true;
        _rtRenderer.SetViewPort(viewPort);
        _rtRenderer.GetCameraRenderer().IsStanding = viewPort == _viewPortItem;
        _rtRenderer.SetDisplayObject(subject);
    }

    private HorseCustomization? MakeHorse()
    {
        if (_userManager.LocalUser.Horses.Active is not { } active)
        {
            return null;
        }

        var instance = _horseManager.GenerateHorseDataInstance(active);
        return Keep(_horseFactoryManager.CreateDisplayHorse(instance, Vector3.Zero, Turn.Yaw(_horseYaw), parent: null)).Get<HorseCustomization>();
    }

    /// <summary>
    /// Hangs a figure under the preview, so that it is destroyed with the window, whether it was ever shown or not.
    /// </summary>
    private SceneObject Keep(SceneObject figure)
    {
        figure.Transform.SetParent(_rtRenderer.GetCameraRenderer().Transform, keepWorld: false);
        figure.ActiveSelf = false;
        return figure;
    }
}
