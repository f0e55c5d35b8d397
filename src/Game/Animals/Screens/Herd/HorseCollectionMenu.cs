/*
 * Lists the player's horses as cards in the chosen order and opens a horse's info window on a tap.
 * Fill clears the stored mark for unseen horses, sorts, and hands the list to CreateCards, which a
 * subclass can replace. GetState turns a horse's development into the state by which the info
 * window chooses its buttons. Closing that window reloads the collection.
 */
namespace Bramblemane.Game;

/// <summary>The herd: a card for each horse and each place.</summary>
public class HorseCollectionMenu : CollectionGameMenuBase
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Authored]
    [Required]
    private StorageParameterBool _haveUnseenHorsesBool = null!;

    public enum HorseSorting
    {
        Points,
        Name,
        Breed,
        Ability,
        Available,
        /// <summary>
        /// Has to stay last, because its value, 5 here, is the number of sortings.
        /// </summary>
        Undefined,
    }

    /// <summary>Decides which buttons a horse's window has.</summary>
    public enum HorseStates
    {
        FoalClaimed,
        Adult,
        NewAdult,
        Breeding,
        BreedingAlreadySelected,
        BreedingRelated,
    }

    protected override int CurrentSortingCount => (int)HorseSorting.Undefined;

    protected HorseManager Herd => _horseManager;

    /// <summary>
    /// Breeding data alone is not enough: with a creation time of 0 the horse does not count as a
    /// former foal.
    /// </summary>
    public static bool WasFoal(HorseEntry horse) => horse.Bred is { CreationTimeTicks: > 0 };

    /// <summary>
    /// A number without an arm of its own gives the order of Befriended. Every arm but Points
    /// builds its new list here; Points leaves the sorting to the manager.
    /// </summary>
    public List<HorseEntry> GetSortedHorses(int sorting) => (HorseSorting)sorting switch
    {
        HorseSorting.Points => Herd.GetBefriendedHorsesPointsSortedDescending(),
        HorseSorting.Name => OrderedBy(horse => horse.Name),
        HorseSorting.Breed => OrderedBy(horse => Herd.GetBreedBy(horse.HorseModel.BreedId)!.HumanName),
        HorseSorting.Ability => OrderedBy(horse => horse.HorseModel.SkillId),
        _ => [.. User.Horses.Befriended],
    };

    /// <summary>
    /// The order of the arms matters, as the last one takes all the rest. A grown horse that is
    /// marked new becomes NewAdult if it was a foal, but plain Adult if it was not. The breeding
    /// states do not come from here.
    /// </summary>
    public HorseStates GetState(HorseEntry horse) => Herd.GetDevelopmentState(horse) switch
    {
        HorseManager.DevelopmentState.FoalClaimed => HorseStates.FoalClaimed,
        HorseManager.DevelopmentState.Adult when User.Horses.IsNew(horse) && WasFoal(horse) => HorseStates.NewAdult,
        _ => HorseStates.Adult,
    };

    public void SetHorseAsSeen(HorseEntry horse)
    {
        User.Horses.SetAsNew(horse, false);
        ReloadCollection();
    }

    protected override void Fill(int sorting)
    {
        Storage.SetValue(_haveUnseenHorsesBool, false);
        CreateCards(GetSortedHorses(sorting));
    }

    protected virtual void CreateCards(List<HorseEntry> horses)
    {
        foreach (var horse in horses.Take(Befriending.UnlockedHorseSlots))
        {
            AddCard<CollectionCardMount>(card => card.SetupOccupied(horse, () => Show(horse), active: true));
        }

        AddPlaces(horses.Count, Befriending.UnlockedHorseSlots, Befriending.AvailableHorseSlots);
    }

    /// <summary>
    /// The state is worked out at the tap, not when the card is made, so a horse that has grown up
    /// meanwhile gets the right buttons.
    /// </summary>
    private void Show(HorseEntry horse) =>
        OpenInfo<CollectionInfoWindowMount>(window => window.Setup(horse, GetState(horse))).OnWindowClosed += _ => ReloadCollection();

    private List<HorseEntry> OrderedBy(Func<HorseEntry, string> key) => [.. User.Horses.Befriended.OrderBy(key, StringComparer.CurrentCulture)];
}
