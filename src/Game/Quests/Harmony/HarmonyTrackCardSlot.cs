namespace Bramblemane.Game;

/// <summary>The picture of a breed or an item on a level's card; a silhouette until the level is reached.</summary>
[OnRectangle]
public sealed class HarmonyTrackCardSlot : Component
{
    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    private float _scaleItemImageTo = 0.8f;

    /// <summary>Items with it are never silhouettes.</summary>
    [Authored]
    private Tag? _craftingMaterialTag;

    [Authored]
    [Required]
    private HorseScreenshotterAsset _horseScreenshotter = null!;

    [Authored]
    [Required]
    private CompanionScreenshotterAsset _companionScreenshotter = null!;

    [Inject]
    private ObjectScreenshotterManager _screenshotterManager = null!;

    private Action? _onClicked;

    public void Setup(AssetDBEntryAsset item, Action onClicked, bool isLocked)
    {
        Prepare(item.Name, onClicked, isLocked && !(_craftingMaterialTag is { } tag && item.HasTag(tag)));
        _image.Transform.LocalScale = new Vector3(_scaleItemImageTo);
        _image.ShowPictureOf(item);
    }

    public void Setup(AnimalBreed breed, Action onClicked, bool isLocked)
    {
        Prepare(breed.Name, onClicked, isLocked);
        if (breed is CompanionBreed { CustomizationAsset: { } item })
        {
            // Its item's picture is framed to its size; the common portrait leaves a hedgepig tiny.
            _image.ShowPictureOf(item);
            return;
        }

        _image.ShowPictureOf(breed is HorseBreed horse
            ? _screenshotterManager.GetCreateCachedBy(_horseScreenshotter, horse)
            : _screenshotterManager.GetCreateCachedBy(_companionScreenshotter, (CompanionBreed)breed));
    }

    public void OnClick() => _onClicked?.Invoke();

    private void Prepare(string name, Action onClicked, bool isSilhouette) =>
        (SceneObject.Name, _onClicked, _image.Color) = (name, onClicked, isSilhouette ? Rgba.Black with { A = 0.6f } : Rgba.White);
}
