/*
 * Fills one details page through a Setup method chosen by the opener: for an owned horse, a horse
 * breed, a companion breed or an item. Breeds get their texts from Describe, while SetupAsset
 * works out its own from what the player has seen of the item. Each path then ends in one of two
 * ways: ShowModel hands a model to the render image, or the flat screenshot image gets a picture.
 * Locked subjects take the second way, as do items that have no model.
 */
namespace Bramblemane.Game;

/// <summary>The page of one breed or item: its model to turn, or its outline while the player does not know it.</summary>
public sealed class CollectionBookInfoWindow : Window
{
    private const string Unknown = "?";

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Authored]
    [Required]
    private Label _txtHeader = null!;

    [Authored]
    [Required]
    private Label _txtContent = null!;

    [Authored]
    [Required]
    private RarityTextBackground _rarityTextBackground = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _rtRenderer = null!;

    [Authored]
    [Required]
    private Image _screenshotImage = null!;

    [Authored]
    [Required]
    private ImageMaterial _silhouette = null!;

    [Authored]
    [Required]
    private HorseScreenshotterAsset _horseScreenshotter = null!;

    [Authored]
    [Required]
    private CompanionScreenshotterAsset _companionScreenshotter = null!;

    [Authored]
    [Required]
    private LocalizationKey _spawningLocaKey = null!;

    [Authored]
    [Required]
    private LocalizationKey _lockedAnimalKey = null!;

    [Authored]
    [Required]
    private LocalizationKey _lockedItemKey = null!;

    [Authored]
    [Required]
    private Tag _craftingMaterialTag = null!;

    [Authored]
    private float _animalYaw = 130;

    /// <summary>Turns an item to the side from which its icon shows it.</summary>
    [Authored]
    private float _itemYaw = 24;

    public override void Initialize() => CanCloseWithBackButton = true;

    public void SetupHorse(HorseBreed breed, HorseEntry entry)
    {
        Describe(breed, isLocked: false);
        var horse = _horseFactoryManager.CreateDisplayHorse(_horseManager.GenerateHorseDataInstance(entry), Vector3.Zero, Turn.Yaw(_animalYaw), null);
        horse.Get<HorseCustomization>()?.Clear();
        ShowModel(horse);
    }

    public void SetupHorseByBreed(HorseBreed breed, bool isLocked)
    {
        Describe(breed, isLocked);
        if (isLocked)
        {
            // A locked breed gets a cached screenshot, drawn with the silhouette material that
            // Describe has set, and no display horse is created for it.
            _screenshotImage.ShowPictureOf(_objectScreenshotterManager.GetCreateCachedBy(_horseScreenshotter, breed));
            return;
        }

        ShowModel(_horseFactoryManager.CreateDisplayHorseByBreed(breed, Vector3.Zero, Turn.Yaw(_animalYaw), null));
    }

    public void SetupCompanion(CompanionBreed breed, bool isLocked)
    {
        Describe(breed, isLocked);
        if (isLocked)
        {
            _screenshotImage.ShowPictureOf(_objectScreenshotterManager.GetCreateCachedBy(_companionScreenshotter, breed));
            return;
        }

        ShowModel(breed.DisplayTemplate!.Instantiate(Vector3.Zero, Turn.Yaw(_animalYaw)));
    }

    /// <summary>Materials show themselves before they are found, since recipes name them.</summary>
    public void SetupAsset(AssetDBEntryAsset item)
    {
        var items = _userManager.LocalUser.Items;
        var isUnfound = items.GetItemStatus(item) == ItemStatus.NotSeen;
        var isLocked = isUnfound && !item.HasTag(_craftingMaterialTag);
        // Gives three outcomes. An unseen crafting material has its name but the locked text;
        // another unseen item has "?" and the locked text. An item that is no longer NotSeen, yet
        // for which HasSeenItem is false, has "?" and the scenes where it spawns.
        var isNamed = items.HasSeenItem(item) || (isUnfound && !isLocked);
        _txtHeader.Text = isNamed ? item.HumanName : Unknown;
        _txtContent.Text = isUnfound ? _lockedItemKey.Text : isNamed ? item.HumanDescription : GetAssetSpawnAreaString(item);
        _rarityTextBackground.SceneObject.ActiveSelf = true;
        _rarityTextBackground.SetupRarity(item.Rarity);
        _screenshotImage.Material = isLocked ? _silhouette : null;
        // The lock is tested first, so a locked item never gets as far as its model. An item
        // without a picture description or template falls back to its flat picture.
        if (isLocked || item.PictureDescription is not { } descriptor || descriptor.GetTemplate() is not { } model)
        {
            _screenshotImage.ShowPictureOf(item);
            return;
        }

        // The order matters, since rotations do not commute: the descriptor's own rotation comes
        // first, then the yaw.
        model.Transform.Rotation = Quaternion.Concatenate(Turn.FromDegrees(descriptor.Rotation), Turn.Yaw(_itemYaw));
        ShowModel(model);
    }

    public string GetAssetSpawnAreaString(AssetDBEntryAsset item)
    {
        // One pattern covers a missing spawn component, a missing list and an empty list, so the
        // heading is not shown with no areas at all.
        if (item.GetComponent<AssetDBSpawnComponent>()?.SpawnAreas is not { Count: > 0 } areas)
        {
            return "";
        }

        // Several areas may lie in one scene, which is listed once; areas without a scene are
        // dropped.
        var scenes = areas.Select(area => area.Scene).OfType<SceneAsset>().Distinct().Select(scene => scene.HumanName);
        // The heading is the first line, and each line ends in a space and a line break: scenes A
        // and B give the heading, "A" and "B" on three lines.
        return string.Concat(scenes.Prepend(_spawningLocaKey.Text).Select(line => $"{line} \n"));
    }

    private void Describe(AnimalBreed breed, bool isLocked)
    {
        _txtHeader.Text = isLocked ? Unknown : breed.HumanName;
        _txtContent.Text = isLocked ? _lockedAnimalKey.Text : breed.HumanDescription;
        // Set for known breeds too, but only the locked paths go on to give this image a picture;
        // the others end in ShowModel.
        _screenshotImage.Material = _silhouette;
    }

    private void ShowModel(SceneObject model)
    {
        _rtRenderer.SceneObject.ActiveSelf = true;
        _rtRenderer.SetDisplayObject(model);
    }
}
