namespace Bramblemane.Game;

/// <summary>
/// Puts some of the player's horses into the yard: the best friends among them, and always the main one. They are taken
/// away while the player decorates, and come back to where they stood.
/// </summary>
public sealed class MyStable : Component
{
    private const int MostTries = 30;
    private const float NearPlayer = 3;
    private const float RoomForHorse = 2;

    private readonly List<Horse> _horseInstances = new(8);
    private readonly Dictionary<HorseEntry, Vector3> _horsePositions = [];
    private Horse? _latestActiveHorse;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    /// <summary>Besides the main one.</summary>
    [Authored]
    private int _maxSpawnedHorses = 7;

    /// <summary>Where they graze.</summary>
    [Authored]
    [Required]
    private BoxBounds[] _boxBoundsList = [];

    public bool HasSpawnedHorses => _horseInstances.Count > 0;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Homestead.ResetHomesteadAnimals>(OnResetHomesteadAnimals);
        this.ListenWhileEnabled<Homestead.ToggleDecorate>(OnToggleDecorate);
        this.ListenWhileEnabled<Horse.FoalDevelopmentEvent>(OnFoalDevelopment);
        this.ListenWhileEnabled<Horse.SetActiveEvent>(OnHorseSetActive);
        Horses.InternalOnHorsesChanged += OnHorsesChanged;
    }

    protected override void OnDisable()
    {
        StopRoutines();
        Horses.InternalOnHorsesChanged -= OnHorsesChanged;
    }

    protected override void OnStart() => StartRoutine(CoPlaceFirstHorses());

    private IEnumerator<Wait?> CoPlaceFirstHorses()
    {
        yield return Wait.Until(() => _gameLevel is { Player: not null, ActiveHorse: not null });
        ResetTameHorses(setActive: true);
    }

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled) => ResetTameHorses(!toggled.IsDecorating);

    private void OnResetHomesteadAnimals(Homestead.ResetHomesteadAnimals reset) => ResetTameHorses(reset.SetActive);

    /// <summary>While the horses are hidden, the foal must not be added: the list would count as filled.</summary>
    private void OnFoalDevelopment(Horse.FoalDevelopmentEvent development)
    {
        // It is told of its growing up an hour after its naming, when it may have been ridden for a while.
        var isRidden = _gameLevel.Player?.Horse.MountedHorse is { } ridden && EntryOf(ridden) == development.HorseEntry;
        if (development.FoalState is HorseManager.DevelopmentState.FoalClaimed or HorseManager.DevelopmentState.Adult && HasSpawnedHorses && !isRidden)
        {
            // Its new body stands where the old one did, or the player would have to look for it.
            (Vector3, Quaternion)? place = HorseFactoryManager.FindInWorld(development.HorseEntry) is [var body, ..]
                ? (body.Transform.Position, body.Transform.Rotation)
                : null;
            RemoveCopyOf(development.HorseEntry, except: _gameLevel.ActiveHorse);
            InstantiateHorseInPreviousOrRandomPos(development.HorseEntry, place);
        }
    }

    /// <summary>A horse that was let go must not stay to be ridden. One that has come joins the others as soon as it has all that belongs to it.</summary>
    private void OnHorsesChanged(bool added, HorseEntry entry)
    {
        if (!added)
        {
            RemoveCopyOf(entry, except: _gameLevel.ActiveHorse);
        }
        else
        {
            this.WaitOneFrameThen(() => Welcome(entry));
        }
    }

    private void Welcome(HorseEntry entry)
    {
        if (HasSpawnedHorses && Horses.Befriended.Contains(entry) && !_horseInstances.Exists(horse => horse.IsAlive() && EntryOf(horse) == entry))
        {
            InstantiateHorseInPreviousOrRandomPos(entry);
        }
    }

    private void RemoveCopyOf(HorseEntry? entry, Horse? except)
    {
        if (_horseInstances.Find(other => other != except && EntryOf(other) == entry) is { } copy)
        {
            _horseInstances.Remove(copy);
            if (copy.IsAlive())
            {
                HorseFactoryManager.RemoveFromWorld(copy);
            }
        }
    }

    /// <summary>The new main horse comes as an object of its own and replaces the one that stood here.</summary>
    private void OnHorseSetActive(Horse.SetActiveEvent changed)
    {
        var horse = changed.Horse;
        RemoveCopyOf(EntryOf(horse), except: horse);
        if (_latestActiveHorse != horse)
        {
            _latestActiveHorse.OrNone()?.FSM.SetState(HorseFSM.AIStates.TameWalking);
        }

        if (!_horseInstances.Contains(horse))
        {
            _horseInstances.Add(horse);
        }

        _latestActiveHorse = horse;
    }

    private static HorseEntry? EntryOf(Horse horse) => horse.HorseData.Data?.Entry;

    private void ResetTameHorses(bool setActive)
    {
        if (HasSpawnedHorses == setActive || _gameLevel is not { Player: not null, ActiveHorse: not null })
        {
            return;
        }

        if (setActive)
        {
            PlaceTameHorses();
        }
        else
        {
            DestroyHorses();
        }
    }

    private void PlaceTameHorses()
    {
        var ridden = _gameLevel.Player!.Horse.MountedHorse;
        var atHome = _horseManager.GetBefriendedHorsesPointsSortedDescending()
            .Where(horse => Horses.MinutesUntilForageDone(horse) <= 0 && !Horses.IsActive(horse) && horse != ridden?.HorseData.Data?.Entry);
        foreach (var horse in atHome.Take(_maxSpawnedHorses))
        {
            InstantiateHorseInPreviousOrRandomPos(horse);
        }

        var active = _gameLevel.ActiveHorse!;
        _horseInstances.Add(active);
        _latestActiveHorse = active;
        if (ridden is not null && ridden != active)
        {
            _horseInstances.Add(ridden);
        }

        if (ridden != active)
        {
            active.FSM.SetState(HorseFSM.AIStates.TameGracing);
        }

        _horsePositions.Clear();
    }

    private void DestroyHorses()
    {
        foreach (var horse in _horseInstances)
        {
            if (horse.IsAlive() && horse != _gameLevel.ActiveHorse && horse != _gameLevel.Player!.Horse.MountedHorse)
            {
                _horsePositions.TryAdd(EntryOf(horse)!, horse.Transform.Position);
                horse.SceneObject.Destroy();
            }
        }

        _horseInstances.Clear();
    }

    private void InstantiateHorseInPreviousOrRandomPos(HorseEntry entry, (Vector3 Position, Quaternion Rotation)? place = null)
    {
        if (_horseManager.GetDevelopmentState(entry) < HorseManager.DevelopmentState.FoalClaimed)
        {
            return;
        }

        var (position, rotation) = place
            ?? (_horsePositions.TryGetValue(entry, out var previous) ? previous : FindRandomSpawnPos(entry), Turn.Yaw(Chance.Source.NextSingle() * 360));
        var horse = _horseFactoryManager.CreateTameHorse(_horseManager.GenerateHorseDataInstance(entry), position, rotation);
        horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        if (Horses.IsActive(entry))
        {
            Horses.SetActive(horse);
        }

        _horseInstances.Add(horse);
    }

    /// <summary>Horses do not stand in each other, nor in the player or before the camera behind.</summary>
    private bool HasRoom(Vector3 place)
    {
        const float ToCamera = 5;
        var player = _gameLevel.Player!.Transform;
        return VectorUtils.DistanceToLine(FromAbove(place), FromAbove(player.Position), FromAbove(player.Position - (player.Forward * ToCamera))) > RoomForHorse
            && _horseInstances.Append(_gameLevel.ActiveHorse).All(
                horse => !horse.IsAlive() || Vector3.Distance(horse.Transform.Position, place) > RoomForHorse);

        static Vector2 FromAbove(Vector3 place) => new(place.X, place.Z);
    }

    /// <summary>Somewhere in one of the grazing areas; the main horse and the newest stay near the player.</summary>
    private Vector3 FindRandomSpawnPos(HorseEntry entry)
    {
        var area = Chance.Source.GetItems(_boxBoundsList, 1)[0].Bounds;
        var place = entry == Horses.Active || entry == Horses.Latest
            ? Bounds.Around(_gameLevel.Player!.Transform.Position, new Vector3(NearPlayer))
            : area;
        for (var attempt = 0; attempt < MostTries; attempt++)
        {
            var candidate = new Vector3(
                float.Lerp(place.Min.X, place.Max.X, Chance.Source.NextSingle()),
                area.Center.Y,
                float.Lerp(place.Min.Z, place.Max.Z, Chance.Source.NextSingle()));
            if (Navigation.TryFindNearest(candidate, 1, out var found) && MathF.Abs(found.Y - area.Center.Y) < 1 && HasRoom(found))
            {
                return found;
            }
        }

        return area.Center;
    }
}
