/*
 * Fills one row with a horse's name, its breed and an icon for each accessory it wears. The
 * accessories come as ids and are looked up in the asset database, and ids without an entry are
 * skipped. Setup adds icons without removing earlier ones, so it is meant to run once per row.
 */
namespace Bramblemane.Game;

/// <summary>A horse and the accessories that it wears, of which only the one in question is in colour.</summary>
[OnRectangle]
public sealed class CustomizedHorseListItem : Component
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Authored]
    [Required]
    private Label _horseName = null!;

    [Authored]
    [Required]
    private Label _horseBreed = null!;

    [Authored]
    [Required]
    private Template _accessoryIconTemplate = null!;

    [Authored]
    [Required]
    private Transform _accessoryIconParent = null!;

    public void Setup(HorseEntry horseEntry, AssetDBEntryAsset activeAsset)
    {
        _horseName.Text = horseEntry.Name;
        _horseBreed.Text = _horseManager.GetBreedBy(horseEntry.HorseModel.BreedId)!.HumanName;
        foreach (var item in _userManager.LocalUser.HorseCustomization.GetItemsOnHorse(horseEntry).Select(_assetDBManager.GetById).OfType<AssetDBEntryAsset>())
        {
            // A horse that wears three different accessories gets three icons, and the one equal
            // to activeAsset keeps its colour.
            _accessoryIconTemplate.Instantiate(_accessoryIconParent).Require<CustomizedHorseAccessoryItem>().Setup(item, isActive: item == activeAsset);
        }
    }
}
