/*
 * Shows one horse with its parents and its known tastes, and offers buttons that depend on the
 * state handed to Setup. Setup stores the data instance first, since the model, the renaming and
 * the button actions read the horse from it. Riding closes all windows, while choosing a parent
 * for breeding raises an event and closes this window alone.
 */
namespace Bramblemane.Game;

/// <summary>The window of one of the player's horses.</summary>
public sealed class CollectionInfoWindowMount : CollectionInfoWindowBase
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Authored]
    [Required]
    private LocalizationKey _rideNow = null!;

    [Authored]
    [Required]
    private LocalizationKey _back = null!;

    [Authored]
    [Required]
    private LocalizationKey _select = null!;

    [Authored]
    [Required]
    private Label _parentsText = null!;

    [Authored]
    [Required]
    private LocalizationKey _parentsKey = null!;

    /// <summary>Stands for a parent that has been released.</summary>
    [Authored]
    [Required]
    private LocalizationKey _wildParentKey = null!;

    [Authored]
    [Required]
    private Label _likesList = null!;

    [Authored]
    [Required]
    private LocalizationKey _likesKey = null!;

    [Authored]
    [Required]
    private Label _dislikesList = null!;

    [Authored]
    [Required]
    private LocalizationKey _dislikesKey = null!;

    private HorseDataInstance _horse = null!;

    private HorseEntry Entry => _horse.Entry!;

    public void Setup(HorseEntry horseEntry, HorseCollectionMenu.HorseStates state)
    {
        _horse = _horseManager.GenerateHorseDataInstance(horseEntry);
        Setup(AnimalSummary.Of(_horse, User.Horses), User.Horses.GetPersonality(horseEntry));
        // The parents appear only if the first genealogy level holds exactly two ids. A horse
        // without breeding data, or with another number of ids, gets an empty text.
        _parentsText.ShowText(horseEntry.Bred?.Genealogy.Genealogy[0].GenealogyLevel is [var first, var second]
            ? _parentsKey.Format(NameOf(first), NameOf(second))
            : "");
        SetupLikesDislikes(_horse.Breed);

        // A claimed foal can only be looked at, so it gets just the way back. Adult and NewAdult
        // share their buttons, and BreedingAlreadySelected and BreedingRelated add none.
        switch (state)
        {
            case HorseCollectionMenu.HorseStates.FoalClaimed:
                SetupLeftButton(_back.Text, Close);
                break;
            case HorseCollectionMenu.HorseStates.Adult or HorseCollectionMenu.HorseStates.NewAdult:
                // A horse that is still growing, away or already active can be neither ridden from
                // here nor released; both buttons stay visible but disabled.
                var isFree = _horseManager.IsGrownAndHome(horseEntry) && !User.Horses.IsActive(horseEntry);
                SetupRightButton(_rideNow.Text, RideNow, isFree && Level.SceneInformation is not { PlayerMountDisallowed: true });
                SetupDeleteButton(window => window.Setup(horseEntry), isFree && !_horse.Breed.IsUndeletable);
                break;
            case HorseCollectionMenu.HorseStates.Breeding:
                SetupLeftButton(_back.Text, Close);
                SetupRightButton(_select.Text, SelectForBreeding);
                break;
        }
    }

    /// <summary>Tells what the player's notes say about the breed's taste.</summary>
    public void SetupLikesDislikes(HorseBreed breed)
    {
        // Items without a hint component yield null, which never equals the breed, so they drop
        // out here and the later hint! holds.
        var hints = User.Items.UniqueItems.Select(item => item.GetComponent<AssetDBTreatHintComponent>()).Where(hint => hint?.Breed == breed).ToArray();
        ShowTreats(_likesList, _likesKey, hints.SelectMany(hint => hint!.Likes));
        ShowTreats(_dislikesList, _dislikesKey, hints.SelectMany(hint => hint!.Dislikes));

        // Distinct keeps a treat named by two notes from showing twice: hints with A, B and A give
        // "A · B". Without any treats the names are empty, and the label gets an empty text
        // instead of a heading with nothing after it.
        static void ShowTreats(Label list, LocalizationKey key, IEnumerable<AssetDBEntryAsset> treats) =>
            list.ShowText(string.Join(" · ", treats.Distinct().Select(treat => treat.HumanName)) is { Length: > 0 } names ? key.Format(names) : "");
    }

    public void RenameHorseWindow() => Rename(name => User.Horses.SetName(Entry, name));

    protected override SceneObject GenerateDisplayTemplate() => _horseFactoryManager.CreateDisplayHorse(_horse, Vector3.Zero, Quaternion.Identity, null);

    private string NameOf(int horseId) => User.Horses.GetHorseBy(horseId)?.Name ?? _wildParentKey.Text;

    private void RideNow()
    {
        // Null means that the horse was not brought, and then the windows stay open.
        if (_horseFactoryManager.BringAsActive(Entry) is not null)
        {
            Windows.CloseAllWindows();
        }
    }

    private void SelectForBreeding()
    {
        EventManager<UI.Breeding.ParentSelectedEvent>.Invoke(new(Entry));
        Close();
    }
}
