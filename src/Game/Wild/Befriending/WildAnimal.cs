namespace Bramblemane.Game;

/// <summary>
/// What makes an animal wild: its fears and what calms them. It is switched on while the animal is wild. Noise fills its
/// anxiety, and a sphere around it notices the player.
/// </summary>
public abstract class WildAnimal : Component
{
    /// <summary>How much room the camera gives it while it is being befriended.</summary>
    public float CameraRadius = 1;

    private bool _isPlayerBefriending;

    [Authored]
    private SphereCollider? _detectionTrigger = null;

    /// <summary>So much earlier than a tame animal it counts as reached: there must be room for its head and the player's arm.</summary>
    [Authored]
    private float _shyDistance;

    public abstract bool IsPanicking { get; }

    public abstract bool IsAlerted { get; }

    public abstract bool IsInterested { get; }

    public abstract bool IsDocile { get; }

    /// <summary>It wants to be befriended before anybody comes close.</summary>
    public virtual bool IsShy => Enabled && !IsDocile;

    public abstract float BaitEatingTimeMultiplier { get; }

    public abstract AnimalBreed Breed { get; }

    public RedLightGreenLightData RedLightGreenLight =>
        Breed.RedLightGreenLight ?? throw new InvalidOperationException($"{Breed.Name} has no {nameof(RedLightGreenLightData)}.");

    /// <summary>None for an animal that a scene or a graph has placed.</summary>
    public HorseSpawner? Spawner { get; set; }

    public AnimalBaitController BaitController { get; private set; } = null!;

    public bool IsPlayerBefriending => _isPlayerBefriending && Enabled;

    public int CounterInterested { get; internal set; }

    public int CounterAlerted { get; internal set; }

    public int CounterFails { get; private set; }

    /// <summary>The anxiety at which it panics.</summary>
    public float MaxPoints { get; private set; }

    public float PreviousPoints { get; private set; }

    public float Points { get; private set; }

    public bool IsFull => Points >= MaxPoints;

    public float TriggerRadius => _detectionTrigger?.Radius ?? 0;

    public float ShyDistance => Enabled || IsDocile ? _shyDistance : 0;

    /// <summary>What share of its courage so many points are.</summary>
    public float ShareOf(float points) => MaxPoints > 0 ? points / MaxPoints : 0;

    public void SetupAnxiety(float maxPoints)
    {
        MaxPoints = maxPoints;
        PreviousPoints = 0;
        Points = 0;
    }

    /// <summary>While the animal eats, noise adds only half as much anxiety.</summary>
    public void AddHitPoints(float addPoints)
    {
        PreviousPoints = Points;
        var factor = BaitController.IsEatingBait ? 1 : 2;
        Points = Math.Clamp(Points + (factor * addPoints), 0, MaxPoints);
        EventManager<Horse.HitPointsAddedEvent>.Invoke(new(this));
    }

    public void RemoveHitPoints(float points) => AddHitPoints(-points);

    /// <summary>Adds hundredths of a point, in spite of its name, and no share of the animal's limit.</summary>
    public virtual void AddHitPointsPercent(float percent) => AddHitPoints(percent / 100);

    public void RemoveHitPointsPercent(float percent) => AddHitPointsPercent(-percent);

    public void SetDetectionTriggerNormalRadius() => SetDetectionTriggerRadius(RedLightGreenLight.BefriendHorseDistance);

    public void SetDetectionTriggerBigRadius() => SetDetectionTriggerRadius(RedLightGreenLight.DisengageHorseDistance);

    /// <summary>From the next step on the player cannot be inside.</summary>
    public void SetDetectionTriggerMinimizeRadius() => SetDetectionTriggerRadius(0);

    public void SetDetectionTriggerRadius(float radius) => _detectionTrigger?.Radius = radius;

    /// <summary>Noise of animals frightens no other animal, except that of the horse which the player rides.</summary>
    internal static bool IsHarmless(SceneObject maker) =>
        maker.Get<IBefriendable>() is { } animal && animal != GameLevel.Instance?.Player.OrNone()?.Horse.MountedHorse;

    internal void CountFail()
    {
        CounterFails++;
        RemoveHitPointsPercent(RedLightGreenLight.OnFailRemovePercentOfCourage);
    }

    /// <summary>Runs to another place of its spawner or, without one, about <paramref name="range"/> away from the player.</summary>
    internal void RunOff(MoverBehaviour mover, float range)
    {
        SetDetectionTriggerMinimizeRadius();
        mover.SpeedType = MoverSpeedType.Fleeing;
        mover.WalkToPosition(FindRefuge(mover, range), out _);
    }

    /// <summary>The player has given up, gone away or won.</summary>
    protected abstract void OnBefriendingEnded();

    protected override void OnWake() => BaitController = Require<AnimalBaitController>();

    protected override void OnStart() => SetDetectionTriggerNormalRadius();

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Animal.ToggleBefriending>(OnPlayerToggleBefriending);

        // An attempt that ended while this was switched off was not reported.
        if (_isPlayerBefriending)
        {
            _isPlayerBefriending = false;
            OnBefriendingEnded();
        }
    }

    private void OnPlayerToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Animal?.Wild != this)
        {
            return;
        }

        _isPlayerBefriending = toggled.Befriending;
        if (toggled.Befriending)
        {
            SetDetectionTriggerBigRadius();
        }
        else
        {
            OnBefriendingEnded();
        }
    }

    private Vector3 FindRefuge(MoverBehaviour mover, float range)
    {
        if (Spawner.OrNone() is not { } spawner)
        {
            return mover.GetRandomPointOnNavMesh(Transform.Position, Roaming.AwayFromPlayer(Transform), range);
        }

        var refuge = spawner.RandomPoint();
        spawner.SetNewHorseSpawnPosition(refuge, SceneObject);
        return refuge.Transform.Position;
    }
}
