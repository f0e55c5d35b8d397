/*
 * Looks up the entry behind an animal id and makes it the active horse or companion in the
 * player's records. No body is spawned here.
 */
namespace Bramblemane.Game;

/// <summary>Chooses the horse or the companion that comes along from the next area on.</summary>
public sealed class AnimalSetActiveNode : FlowRunnerNode
{
    public Input<int> AnimalId;

    [RunnerInput]
    public void Set()
    {
        var id = AnimalId.Read() is not 0 and var read ? read : throw NodeError("Invalid animal id with value zero");
        // The result can be ignored because an unknown id and an id whose entry is missing both
        // end in the last throw.
        User.Animals.TryGetAnimal(id, out var type, out var entryId);
        if (type == AnimalsType.Mount && User.Horses.GetHorseBy(entryId) is { } horse)
        {
            User.Horses.SetActive(horse);
        }
        else if (type == AnimalsType.Companion && User.Companions.GetCompanionBy(entryId) is { } companion)
        {
            User.Companions.SetActive(companion);
        }
        else
        {
            throw NodeError("Animal with id", id, "does not exist.");
        }
    }
}
