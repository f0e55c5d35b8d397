namespace Bramblemane.Game;

/// <summary>
/// The home of one wild horse, alpaca or critter, which moves between its positions when it flees. The same animal comes back
/// for the rest of the day, and a befriended one for as long as it waits to be taken home. The spawners of an area stand alone
/// under one parent: each takes what was planned for its place among them.
/// </summary>
public sealed class HorseSpawner : SpawnerBase
{
    /// <summary>An animal this near is in the player's company wherever the camera looks: in a lesson, a cut-scene or its naming.</summary>
    private const float CompanyDistance = 12;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    /// <summary>Its level says how often a horse is sick.</summary>
    [Required, Authored]
    private Harmony _harmony = null!;

    /// <summary>Once it is empty it stays so for good.</summary>
    [Authored]
    private bool _neverRespawnHorses = false;

    /// <summary>Always this breed, whatever is dealt.</summary>
    [Authored]
    private AnimalBreed? _animalAreaOverride = null;

    [Authored]
    public AnimalAreaList? SpawnAreaList { get; private set; }

    public bool IsEmpty => OccupiedPoint is null;

    public bool HasFixedBreed => _animalAreaOverride is not null;

    public SceneObject? Resident => OccupiedPoint?.SpawnedObject;

    public override Rgba GizmoColor => new(0, 0, 1);

    public override SpawnsModel.SpawnData? SpawnData => Record?.SpawnData;

    protected override bool NeverChangesInView => true;

    private SpawnsModel.AnimalData? Record => User.Spawns.GetHorseData(this);

    private bool IsPlayerBefriending =>
        Resident?.Get<WildAnimal>() is { IsPlayerBefriending: true } || Resident?.Get<NPCAgentAnimal>() is { IsBeingAdopted: true };

    /// <summary>Somewhere the animal is not, if there is such a place.</summary>
    public SpawnPosition RandomPoint() => OccupiedPoint is { } occupied ? RandomPoint(occupied) : Get<HorseSpawnOverride>()?.SpawnPoint ?? RandomPoint(null);

    public SpawnPosition RandomPoint(SpawnPosition? except) =>
        SpawnPoints.FindAll(point => point != except) is { Count: > 0 } others ? others[Chance.Source.Next(others.Count)] : except!;

    public void SetNewHorseSpawnPosition(SpawnPosition spawnPosition, SceneObject horseObject)
    {
        OccupiedPoint?.SpawnedObject = null;
        spawnPosition.SpawnedObject = horseObject;
    }

    protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        if (_neverRespawnHorses && Record is { } record && _horseManager.IsNothingBreed(record.Id))
        {
            return;
        }

        var point = OccupiedPoint ?? RandomPoint();
        UpdateSpawnPoint(point, ignoreOutsideCameraFrustumCheck, () => Spawn(point), randomizeFrustumCheckStartTime: true);
    }

    protected override bool IsWatched(SpawnPosition spawnPoint) =>
        base.IsWatched(spawnPoint)
        || IsPlayerBefriending
        || (Resident is { } animal && _gameLevel.Player is { } player
            && Vector3.Distance(animal.Transform.Position, player.Transform.Position) < CompanyDistance);

    protected override void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (!IsPlayerBefriending)
        {
            base.OnGameTimeOfDayChanged(changed);
        }
    }

    protected override void OnStart()
    {
        // The authors' tools load areas without a player.
        if (HasFixedBreed && User.IsLoaded)
        {
            UpdateSpawns(ignoreOutsideCameraFrustumCheck: true);
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<Animal.BefriendEvent>(OnBefriended);
        this.ListenWhileEnabled<Animal.AddedEvent>(OnAdded);
        this.ListenWhileEnabled<Animal.DeletedEvent>(_ => OnReleased());
    }

    /// <summary>
    /// Who comes is settled only now. While the spawner waits, the animal there may be befriended, or the player may leave, and
    /// a plan that was taken before would be lost for the day.
    /// </summary>
    private void Spawn(SpawnPosition spawnPoint)
    {
        // Another wait, at another of its positions, was over first.
        if (!IsEmpty)
        {
            return;
        }

        var isKept = Record is { } last && (_animalAreaOverride is { NeverReplaceByNewSpawn: true } || IsWaitingForPlayer(last));
        var current = isKept || HasCurrentSpawnData(SpawnData) ? Record : null;
        var befriendedTimeTicks = isKept ? current!.BefriendedTimeTicks : 0;
        switch (GetBreed(current))
        {
            case HorseBreed breed when breed != _horseManager.NothingBreed:
                SpawnHorse(spawnPoint, breed, current?.dnaPair, befriendedTimeTicks);
                break;
            case CompanionBreed breed:
                SpawnCompanionBreed(spawnPoint, breed, befriendedTimeTicks);
                break;
            default:
                SaveNobody(befriendedTimeTicks);
                break;
        }
    }

    private bool IsWaitingForPlayer(SpawnsModel.AnimalData record) =>
        _timeManager.UtcNowTicks() < record.BefriendedTimeTicks + _horseManager.GetHorseDocileMinTimeTicks();

    private AnimalBreed? GetBreed(SpawnsModel.AnimalData? current)
    {
        var planned = _animalAreaOverride?.Id ?? (SpawnAreaList is null ? null : User.Spawns.ConsumeAnimalSpawn(SpawnAreaList.Id, Transform.SiblingIndex));
        var id = current is { Id.Length: > 0 } ? current.Id : planned;
        if (id is null)
        {
            return null;
        }

        var breed = FindBreed(id) ?? FindBreed(Record?.Id ?? "");
        if (breed is null)
        {
            Log.OE(this, "Cant find an AnimalDefinition with id", id);
        }

        return breed;
    }

    private AnimalBreed? FindBreed(string id) => _horseManager.HasBreed(id) ? _horseManager.GetBreedBy(id) : _companionManager.GetBreedBy(id);

    private void SpawnHorse(SpawnPosition spawnPoint, HorseBreed breed, HorseDNAPair? savedGenes, long befriendedTimeTicks)
    {
        // One that was won before the player left waits to be taken home, however its kind begins.
        var state = befriendedTimeTicks > 0
            ? HorseFSM.AIStates.Docile
            : Get<HorseSpawnStateOverride>()?.State ?? _horseManager.GetHorseStartingState(User.Harmonies.Level(_harmony));
        var model = (Get<HorseDNAOverride>()?.DNAPair ?? savedGenes) is { } genes
            ? _horseManager.GenerateHorseModel(breed, genes)
            : _horseManager.GenerateHorseModel(breed);
        User.Spawns.SetSpawnedAnimal(this, model.BreedId, model.HorseDNAPair, model.SkillId, (int)state, Day, IsDayTime, befriendedTimeTicks);

        var place = spawnPoint.Transform;
        var horse = _horseFactoryManager.CreateWildHorse(_horseManager.GenerateHorseDataInstance(model), place.Position, place.Rotation, state);
        Settle(horse.SceneObject, spawnPoint);
        horse.IsBefriended = befriendedTimeTicks > 0;
        EventManager<Animal.SpawnedEvent>.Invoke(new(horse));
    }

    private void SpawnCompanionBreed(SpawnPosition spawnPoint, CompanionBreed breed, long befriendedTimeTicks)
    {
        var model = _companionManager.GetCompanionModel(breed, breed.SpeciesTierData.Skill!);
        User.Spawns.SetSpawnedAnimal(this, breed.Id, null, model.SkillId, 0, Day, IsDayTime, befriendedTimeTicks);

        var place = spawnPoint.Transform;
        var data = _companionManager.GenerateDataInstance(model);
        var critter = _companionFactoryManager.CreateWildCritter(data, place.Position, place.Rotation).Require<Critter>();
        Settle(critter.SceneObject, spawnPoint);
        critter.IsBefriended = befriendedTimeTicks > 0;
        EventManager<Animal.SpawnedEvent>.Invoke(new(critter));
    }

    /// <summary>The active scene may be one that only lies on top for a moment.</summary>
    private void Settle(SceneObject animal, SpawnPosition spawnPoint)
    {
        spawnPoint.SpawnedObject = animal;
        animal.Require<WildAnimal>().Spawner = this;
        animal.MoveTo(_gameLevel.SceneObject.Scene);
    }

    private void SaveNobody(long befriendedTimeTicks) =>
        User.Spawns.SetSpawnedAnimal(this, _horseManager.NothingBreed.Id, null, "", 0, Day, IsDayTime, befriendedTimeTicks);

    private void OnBefriended(Animal.BefriendEvent befriended)
    {
        if (befriended.Animal == Resident)
        {
            User.Spawns.SetHorseSpawnBefriendedTime(this, _timeManager.UtcNowTicks());
        }
    }

    /// <summary>A home that every visit fills holds an animal that a quest needs: who lets it go need not leave and come back for it.</summary>
    private void OnReleased()
    {
        if (RespawnsOnSceneChange && IsEmpty)
        {
            ForceUpdateSpawns(ignoreOutsideCameraFrustumCheck: true);
        }
    }

    /// <summary>It belongs to the player now, so it is let go of and not destroyed.</summary>
    private void OnAdded(Animal.AddedEvent added)
    {
        if (OccupiedPoint is { } home && home.SpawnedObject == added.Animal)
        {
            SaveNobody(befriendedTimeTicks: 0);
            home.SpawnedObject = null;
        }
    }
}
