namespace Bramblemane.Game;

/// <summary>What the nodes share that are told one of the player's animals by its animal id.</summary>
public abstract class AnimalIdNode : FlowRunnerNode
{
    public Input<int> AnimalId;

    protected int GetAnimalId() => AnimalId.Read() is not 0 and var id ? id : throw NodeError("Invalid Animal Id with value zero");

    /// <summary>The kind of the animal and the id of its entry among the player's horses or companions.</summary>
    protected (AnimalsType Type, int EntryId) GetAnimal(string notFound)
    {
        var id = GetAnimalId();
        return User.Animals.TryGetAnimal(id, out var type, out var entryId) ? (type, entryId) : throw NodeError(notFound, id);
    }

    /// <summary>For nodes that know horses only.</summary>
    protected int GetHorseId() => GetAnimal("Could not get Animal with id") switch
    {
        (AnimalsType.Mount, var horseId) => horseId,
        var (type, _) => throw NodeError("Unsupported entry type for node", type),
    };

    protected HorseEntry GetHorseEntry(int entryId) => User.Horses.GetHorseBy(entryId) ?? throw NodeError("HorseEntry not found with id", entryId);
}
