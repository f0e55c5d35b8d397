/*
 * Makes a card for every horse it is given and works out whether that horse can still become a
 * parent, from its own state and from the parents chosen so far in the parents window.
 */
namespace Bramblemane.Game;

/// <summary>The herd with those greyed out who are too young, away, or related to a parent that is chosen.</summary>
public sealed class BreedingHorseCollectionMenu : HorseCollectionMenu
{
    /// <summary>
    /// Must be set before cards are made, because GetBreedingState reads the chosen parents from
    /// it.
    /// </summary>
    public BreedingParentsWindow BreedingParentsWindow { get; set; } = null!;

    public HorseStates GetBreedingState(HorseEntry horse)
    {
        HorseEntry?[] parents = [BreedingParentsWindow.GetParent1(), BreedingParentsWindow.GetParent2()];
        // An empty choice bars nobody, so every horse passes before the first parent is chosen.
        return parents.All(parent => parent is null || HorseGenealogy.CanBreed(parent, horse)) ? HorseStates.Breeding : HorseStates.BreedingRelated;
    }

    public void BreedingCardSelected(HorseEntry horse) => OpenInfo<CollectionInfoWindowMount>(window => window.Setup(horse, GetBreedingState(horse)));

    protected override void CreateCards(List<HorseEntry> horses)
    {
        foreach (var horse in horses)
        {
            var canBreed = Herd.IsGrownAndHome(horse) && GetBreedingState(horse) == HorseStates.Breeding;
            AddCard<CollectionCardMount>(card => card.SetupOccupied(horse, () => BreedingCardSelected(horse), canBreed));
        }
    }
}
