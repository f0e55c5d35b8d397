/*
 * Shows a row for each horse found wearing an accessory and, on a tap, removes the accessory from
 * that horse. Setup builds the rows through SetupWearer, which a subclass can override to show
 * another kind of row. TakeOff records its result in FoundAsset and closes the window, so the
 * opener can read it on closing.
 */
namespace Bramblemane.Game;

/// <summary>Lists the other horses that wear an accessory; a tap takes it off one of them.</summary>
public class CustomizedAnimalCollectionWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private Template _mountItemTemplate = null!;

    [Authored]
    [Required]
    private Transform _listItemparent = null!;

    public bool FoundAsset { get; private set; }

    private User User => _userManager.LocalUser;

    public void Setup(AssetDBEntryAsset asset)
    {
        // OfType drops the ids for which no horse is found.
        foreach (var horse in User.HorseCustomization.GetHorsesWithItem(asset, User.Horses.Active).Select(User.Horses.GetHorseBy).OfType<HorseEntry>())
        {
            SetupWearer(_mountItemTemplate.Instantiate(_listItemparent), horse, asset, () => TakeOff(horse, asset));
        }
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    protected virtual void SetupWearer(SceneObject row, HorseEntry horse, AssetDBEntryAsset asset, Action takeOff) =>
        row.Require<CollectionCardMount>().SetupOccupied(horse, takeOff, active: true);

    private void TakeOff(HorseEntry horse, AssetDBEntryAsset asset)
    {
        // A tap that arrives after closing must not take the accessory off a second horse.
        if (HasClosed)
        {
            return;
        }

        FoundAsset = User.HorseCustomization.ClearFirstFoundBodyPart(horse, asset);
        // The saved data has changed by now, so the horse's copies in the world are reset to match
        // it.
        foreach (var inWorld in HorseFactoryManager.FindInWorld(horse))
        {
            inWorld.HorseCustomization.ResetAll();
        }

        Close();
    }
}
