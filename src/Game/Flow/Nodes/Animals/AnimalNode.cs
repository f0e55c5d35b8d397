/*
 * Translates between animal ids and scene objects by way of the entry: an id gives the entry id
 * that is searched for among the loaded bodies, and a body gives the entry whose animal id is
 * looked up.
 */
namespace Bramblemane.Game;

/// <summary>Leads from the animal id of one of the player's animals to its body in the world, and back.</summary>
public sealed class AnimalNode : AnimalIdNode
{
    public Input<SceneObject> SceneObject;

    [Output]
    public bool HasAnimal => User.Animals.HasAnimalId(GetAnimalId());

    /// <summary>
    /// False means that the animal is known but has no body loaded; a zero or unknown id throws
    /// instead, so ask HasAnimal first.
    /// </summary>
    [Output]
    public bool HasSceneObject => ToSceneObject is not null;

    /// <summary>
    /// Searches the horses or pets of the scene at each read, inactive ones too, and gives null if
    /// none carries the entry.
    /// </summary>
    [Output]
    public SceneObject? ToSceneObject => GetAnimal("Could not find animal with id") switch
    {
        (AnimalsType.Mount, var id) =>
            SceneLoader.FindAll<Horse>(inactiveToo: true).FirstOrDefault(horse => horse.Get<HorseData>()?.Data?.Entry?.Id == id)?.SceneObject,
        var (_, id) =>
            SceneLoader.FindAll<BasePet>(inactiveToo: true).FirstOrDefault(pet => pet.Get<CompanionData>()?.Data?.Entry?.Id == id)?.SceneObject,
    };

    [Output]
    public int ToAnimalId
    {
        get
        {
            var animal = GetObject(SceneObject, "Invalid SceneObject null");
            if (animal.Get<Horse>() is { } horse)
            {
                var entry = horse.HorseData.Data?.Entry ?? throw NodeError("Horse", animal.Name, "does not have a Entry");
                return User.Animals.TryGetAnimalId(entry, out var id) ? id : throw NodeError("Horse did not have a animal id.");
            }

            if (animal.Get<BasePet>() is not null)
            {
                // A companion that isn't the player's has no entry and therefore no animal id, so
                // this throws.
                var entry = animal.Get<CompanionData>()?.Data?.Entry ?? throw NodeError("Companion", animal.Name, "does not have a Entry");
                return User.Animals.TryGetAnimalId(entry, out var id) ? id : throw NodeError("Companion did not have a animal id.");
            }

            throw NodeError("Did not find a valid horse or companion entry.");
        }
    }
}
