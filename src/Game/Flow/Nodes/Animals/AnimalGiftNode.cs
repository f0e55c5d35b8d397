namespace Bramblemane.Game;

/// <summary>What the nodes share that give the player an animal of a breed, or bring one of the player's own along.</summary>
public abstract class AnimalGiftNode : FlowRunnerNode
{
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<CompanionManager> _companionManager = new();
    private readonly Injected<HorseFactoryManager> _horseFactoryManager = new();
    private readonly Injected<CompanionFactoryManager> _companionFactoryManager = new();

    /// <summary>Without one a new animal gets a name by chance, and any of the breed is meant.</summary>
    public Input<string> Name = "";

    public RunnerOutput OnGive;
    public RunnerOutput OnSetSucces;

    /// <summary>The player has no such animal.</summary>
    public RunnerOutput OnSetFailed;

    [Output]
    public int Count => FindBreed() switch
    {
        HorseBreed horses => User.Horses.GetCount(horses),
        CompanionBreed companions => User.Companions.GetCount(companions),
        _ => 0,
    };

    /// <summary>With a name, the breed only says whether horses or companions are meant.</summary>
    [Output]
    public bool Has => (Name.Read(), FindBreed()) switch
    {
        (null or "", _) => Count > 0,
        (var name, HorseBreed) => FindHorse(name) is not null,
        (var name, CompanionBreed) => FindCompanion(name) is not null,
        _ => false,
    };

    [RunnerInput]
    public void Give()
    {
        var name = Name.Read() is { Length: > 0 } given ? given : HorseNames.GetRandomHorseName();
        switch (FindBreed())
        {
            case HorseBreed breed:
                User.Horses.Add(_horseManager.Required.GenerateHorseModel(breed), name, isNew: true, AnimalSourceType.Given);
                ExecutePort(OnGive);
                break;
            case CompanionBreed breed:
                _companionManager.Required.AddCompanion(breed, name, AnimalSourceType.Given);
                ExecutePort(OnGive);
                break;
        }
    }

    protected abstract AnimalBreed? FindBreed();

    /// <summary>Makes the animal the active one and brings it to the player's side.</summary>
    protected void Select()
    {
        if (FindBreed() is { } breed)
        {
            var name = Name.Read() ?? "";
            var isThere = breed is CompanionBreed companions ? SelectCompanion(companions, name) : breed is HorseBreed horses && SelectHorse(horses, name);
            ExecutePort(isThere ? OnSetSucces : OnSetFailed);
        }
    }

    private bool SelectHorse(HorseBreed breed, string name)
    {
        var manager = _horseManager.Required;
        if (name.Length == 0 ? manager.TrySelectRandom(breed) : FindHorse(name) is { } named && manager.SetActive(named))
        {
            _horseFactoryManager.Required.SpawnActiveHorse();
        }

        return User.Horses.Active is { } active && (name.Length == 0 ? active.HorseModel.BreedId == breed.Id : active.Name == name);
    }

    private bool SelectCompanion(CompanionBreed breed, string name)
    {
        var manager = _companionManager.Required;
        if (name.Length == 0 ? manager.TrySelectRandom(breed) : FindCompanion(name) is { } named && manager.SetActive(named))
        {
            _companionFactoryManager.Required.SpawnActiveCompanion();
        }

        return User.Companions.Active is { } active && (name.Length == 0 ? active.CompanionModel.BreedId == breed.Id : active.Name == name);
    }

    private HorseEntry? FindHorse(string name) => User.Horses.Befriended.FirstOrDefault(horse => horse.Name == name);

    private CompanionEntry? FindCompanion(string name) => User.Companions.Befriended.FirstOrDefault(companion => companion.Name == name);
}
