/*
 * Lists the befriended companions as cards, in the order that the sorting number selects. Fill
 * sorts and then builds the cards and places, and a tap on a card opens its info window. Closing
 * that window reloads the collection, so that a new name or a release shows up here.
 */
namespace Bramblemane.Game;

/// <summary>The player's companions: a card for each and for each place.</summary>
public sealed class CompanionCollectionMenu : CollectionGameMenuBase
{
    [Inject]
    private CompanionManager _companionManager = null!;

    public enum CompanionSorting
    {
        Name,
        Type,
        Skill,
        /// <summary>
        /// Has to stay last: its value, 3 here, serves as the number of sortings, so a new sorting
        /// goes before it.
        /// </summary>
        Undefined,
    }

    protected override int CurrentSortingCount => (int)CompanionSorting.Undefined;

    public List<CompanionEntry> GetSortedCompanions(int sorting) => (CompanionSorting)sorting switch
    {
        CompanionSorting.Name => OrderedBy(companion => companion.Name),
        CompanionSorting.Type => OrderedBy(companion => _companionManager.GetBreedBy(companion.CompanionModel.BreedId)!.HumanName),
        CompanionSorting.Skill => OrderedBy(companion => _companionManager.GetSkillBy(companion.CompanionModel.SkillId).LocalizedName),
        _ => [.. User.Companions.Befriended],
    };

    public void SetupCards(List<CompanionEntry> companions)
    {
        // The cards stop at the total number of slots, but AddPlaces below gets the full count,
        // which can be higher.
        foreach (var companion in companions.Take(Befriending.TotalCompanionSlots))
        {
            AddCard<CollectionCardCompanion>(card => card.SetupOccupied(companion, () => Show(companion), active: true));
        }

        AddPlaces(companions.Count, Befriending.TotalCompanionSlots, Befriending.AvailableCompanionSlots);
    }

    public void SetAsSeen(CompanionEntry companion)
    {
        User.Companions.SetAsNew(companion, false);
        ReloadCollection();
    }

    protected override void Fill(int sorting) => SetupCards(GetSortedCompanions(sorting));

    private void Show(CompanionEntry companion) =>
        OpenInfo<CollectionInfoWindowCompanion>(window => window.Setup(companion)).OnWindowClosed += _ => ReloadCollection();

    /// <summary>
    /// Makes a new list and leaves Befriended in its own order. Companions with equal keys keep
    /// that order among themselves.
    /// </summary>
    private List<CompanionEntry> OrderedBy(Func<CompanionEntry, string> key) => [.. User.Companions.Befriended.OrderBy(key, StringComparer.CurrentCulture)];
}
