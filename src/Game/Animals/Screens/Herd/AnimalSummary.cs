/*
 * Brings horses and companions into one shape, so that what displays them need not know the kind.
 * Each Of joins the animal's data with the friendship and activity held by the user's collection
 * at that moment; later changes need a new summary. The data must carry an entry.
 */
namespace Bramblemane.Game;

/// <summary>What cards and windows tell of an animal, whether it is a horse or a companion.</summary>
public sealed record AnimalSummary(string Name, AnimalBreed Breed, Skill Skill, int FriendshipLevel, float FriendshipPercent, bool IsActive)
{
    public static AnimalSummary Of(HorseDataInstance horse, HorsesView horses)
    {
        var (level, percent) = horses.GetFriendshipLevelAndPercent(horse.Entry!);
        return new(horse.Entry!.Name, horse.Breed, horse.Skill, level, percent, horses.IsActive(horse.Entry));
    }

    public static AnimalSummary Of(CompanionDataInstance companion, CompanionsController companions)
    {
        var (level, percent) = companions.GetFriendshipLevelAndPercent(companion.Entry!.Id);
        return new(companion.Entry.Name, companion.Breed, companion.Skill, level, percent, companions.IsActive(companion.Entry));
    }
}
