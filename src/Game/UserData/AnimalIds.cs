/*
 * Gives horses and companions one shared range of animal ids, saved in a dictionary that maps each
 * id to a horse id or a companion id. The view answers lookups in both directions. The controller,
 * when it is built, drops ids whose animal is gone, adds the missing ones, and then follows the
 * change events of the horses and companions controllers. Both of those must therefore have their
 * lists loaded before it is built.
 */
namespace Bramblemane.Game;

/// <summary>One more id for each of the player's animals, so that graphs can name one without knowing its kind.</summary>
public sealed class AnimalsModel
{
    public AnimalsDictionary AnimalsPerId = [];

    /// <summary>The last id given out; none is given twice.</summary>
    public int NextUniqueId;

    /// <summary>One of the two is set.</summary>
    public sealed class Animal
    {
        public int HorseId;
        public int CompanionId;
    }
}

public sealed class AnimalsDictionary : SerializableDictionary<int, AnimalsModel.Animal>;

public enum AnimalsType
{
    /// <summary>
    /// Must stay the value 0, because TryGetAnimal gets it from default when it finds nothing.
    /// </summary>
    Undefined,
    Mount,
    Companion,
}

public class AnimalsView(AnimalsModel model)
{
    protected AnimalsModel Model => model;

    /// <summary>Null when the player has no animals.</summary>
    public int[]? AnimalIds => model.AnimalsPerId.Count == 0 ? null : [.. model.AnimalsPerId.Keys];

    public bool HasAnimalId(int animalId) => model.AnimalsPerId.ContainsKey(animalId);

    /// <summary>
    /// An unknown id yields null from the dictionary, and an entry with neither id above 0 falls to
    /// the last case; both give false, with Undefined and 0.
    /// </summary>
    public bool TryGetAnimal(int animalId, out AnimalsType type, out int id)
    {
        (type, id) = model.AnimalsPerId.GetValueOrDefault(animalId) switch
        {
            null => default,
            { HorseId: > 0 and var horse } => (AnimalsType.Mount, horse),
            { CompanionId: > 0 and var companion } => (AnimalsType.Companion, companion),
            _ => default,
        };
        return type != AnimalsType.Undefined;
    }

    public bool TryGetAnimalId(HorseEntry horse, out int id) => TryFind(animal => animal.HorseId == horse.Id, out id);

    public bool TryGetAnimalId(CompanionEntry companion, out int id) => TryFind(animal => animal.CompanionId == companion.Id, out id);

    /// <summary>
    /// Searches the values one by one. Without a match FirstOrDefault returns an empty pair with
    /// key 0, and since ids start at 1 that means not found.
    /// </summary>
    private bool TryFind(Predicate<AnimalsModel.Animal> isMeant, out int id)
    {
        id = model.AnimalsPerId.FirstOrDefault(pair => isMeant(pair.Value)).Key;
        return id > 0;
    }
}

/// <summary>Keeps step with the horses and the companions.</summary>
public sealed class AnimalsController : AnimalsView
{
    private readonly DataMonitor _monitor;

    public AnimalsController(AnimalsModel model, DataMonitor monitor, HorsesController horses, CompanionsController companions)
        : base(model)
    {
        _monitor = monitor;
        // The loop walks a copy, since it removes from the dictionary on the way. An entry stays
        // when either lookup still finds its animal.
        foreach (var (id, animal) in model.AnimalsPerId.ToArray())
        {
            if (horses.GetHorseBy(animal.HorseId) is null && companions.GetCompanionBy(animal.CompanionId) is null)
            {
                model.AnimalsPerId.Remove(id);
            }
        }

        // Animals that already have an id keep it, as CreateAnimalId adds nothing a second time.
        foreach (var horse in horses.Befriended)
        {
            CreateAnimalId(horse);
        }

        foreach (var companion in companions.Befriended)
        {
            CreateAnimalId(companion);
        }

        horses.InternalOnHorsesChanged += OnInternalOnHorsesChanged;
        companions.InternalOnCompanionsChanged += OnInternalOnCompanionsChanged;
    }

    public void CreateAnimalId(HorseEntry horse)
    {
        if (!TryGetAnimalId(horse, out _))
        {
            Add(new AnimalsModel.Animal { HorseId = horse.Id });
        }
    }

    public void CreateAnimalId(CompanionEntry companion)
    {
        if (!TryGetAnimalId(companion, out _))
        {
            Add(new AnimalsModel.Animal { CompanionId = companion.Id });
        }
    }

    public void RemoveAnimalId(HorseEntry horse)
    {
        if (TryGetAnimalId(horse, out var id))
        {
            Remove(id);
        }
    }

    public void RemoveAnimalId(CompanionEntry companion)
    {
        if (TryGetAnimalId(companion, out var id))
        {
            Remove(id);
        }
    }

    private void Add(AnimalsModel.Animal animal)
    {
        // Counted up before use, so the first id is 1 and 0 stays free to mean none. Remove leaves
        // the counter alone, so a freed id does not come back.
        Model.AnimalsPerId.Add(++Model.NextUniqueId, animal);
        _monitor.SetChanged();
    }

    private void Remove(int id)
    {
        Model.AnimalsPerId.Remove(id);
        _monitor.SetChanged();
    }

    private void OnInternalOnHorsesChanged(bool added, HorseEntry horse)
    {
        if (added)
        {
            CreateAnimalId(horse);
        }
        else
        {
            RemoveAnimalId(horse);
        }
    }

    private void OnInternalOnCompanionsChanged(bool added, CompanionEntry companion)
    {
        if (added)
        {
            CreateAnimalId(companion);
        }
        else
        {
            RemoveAnimalId(companion);
        }
    }
}
