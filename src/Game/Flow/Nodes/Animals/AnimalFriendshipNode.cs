/*
 * Reads the friendship level of the horse or companion named by the id, and raises or sets that of
 * the active horse. For the changes the id only settles the kind of animal: a companion throws,
 * and a mount leads to the player's active horse.
 */
namespace Bramblemane.Game;

/// <summary>Tells the friendship with an animal, and changes that with the active horse, whichever horse the id names.</summary>
public sealed class AnimalFriendshipNode : AnimalIdNode
{
    private const string NotFound = "Cant get animal with animal id";

    private readonly Injected<AnimalFriendshipManager> _animalFriendshipManager = new();

    public Input<int> Points;
    public Input<int> LevelToSet;

    [Output]
    public int CurrentLevel => GetAnimal(NotFound) switch
    {
        (AnimalsType.Mount, var id) => User.Horses.GetFriendshipLevelAndPercent(GetHorseEntry(id)).Level,
        var (_, id) => User.Companions.GetFriendshipLevelAndPercent(id).Level,
    };

    [RunnerInput]
    public void AddPoints()
    {
        if (FindActiveHorse("Can not add only points to companion friendship.") is { HorseData.Data.Entry: { } entry } horse)
        {
            User.Horses.AddFriendship(entry, Points.Read(), horse.SceneObject, ignoreBoost: true);
        }
    }

    [RunnerInput]
    public void SetLevel()
    {
        if (FindActiveHorse("Can not force set companion friendship.") is { HorseData.Data.Entry: { } entry } horse)
        {
            // The level is kept between 0 and MaxLevel, so -3 sets 0 and anything above the
            // maximum sets the maximum.
            var level = Math.Clamp(LevelToSet.Read(), 0, _animalFriendshipManager.Required.MaxLevel);
            User.Horses.ForceSetFriendShipLevel(entry, level, horse.SceneObject);
        }
    }

    /// <summary>
    /// Null when there is no player or active horse; the callers then do nothing, as they do for a
    /// horse without an entry.
    /// </summary>
    private Horse? FindActiveHorse(string notForCompanions) =>
        GetAnimal(NotFound).Type == AnimalsType.Mount ? Player?.Horse.ActiveHorse.OrNone() : throw NodeError(notForCompanions);
}
