namespace Bramblemane.Game;

/// <summary>
/// What makes an animal wild: its fears and what calms them. It is switched on while the animal is wild. Noise fills its
/// anxiety, and a sphere around it notices the player.
/// </summary>
public abstract class WildAnimal : Component
{
    /// <summary>How much room the camera gives it while it is being befriended.</summary>
    public float CameraRadius = 1;

    [Authored]
    private SphereCollider? _detectionTrigger = null;

    public abstract bool IsPanicking { get; }

    public abstract bool IsAlerted { get; }

    public abstract bool IsInterested { get; }

    public abstract bool IsDocile { get; }

    public abstract float BaitEatingTimeMultiplier { get; }

    [Sibling]
    public AnimalBaitController BaitController { get; private set; } = null!;

    public bool IsPlayerBefriending { get; protected set; }

    public int CounterInterested { get; protected set; }

    public int CounterAlerted { get; protected set; }

    public int CounterFails { get; protected set; }

    /// <summary>The anxiety at which it panics.</summary>
    public float MaxPoints { get; private set; }

    public float PreviousPoints { get; private set; }

    public float Points { get; private set; }

    public bool IsFull => Points >= MaxPoints;

    public float TriggerRadius => _detectionTrigger?.Radius ?? 0;

    public void SetupAnxiety(float maxPoints)
    {
        MaxPoints = maxPoints;
        PreviousPoints = 0;
        Points = 0;
    }

    /// <summary>While it eats, everything troubles it half as much.</summary>
    public void AddHitPoints(float addPoints)
    {
        PreviousPoints = Points;
        var factor = BaitController.IsEatingBait ? 1 : 2;
        Points = Math.Clamp(Points + (factor * addPoints), 0, MaxPoints);
        EventManager<Horse.HitPointsAddedEvent>.Invoke(new(this));
    }

    public void RemoveHitPoints(float points) => AddHitPoints(-points);

    /// <summary>Hundredths of a point, not a share of what it can bear.</summary>
    public virtual void AddHitPointsPercent(float percent) => AddHitPoints(percent / 100);

    public void RemoveHitPointsPercent(float percent) => AddHitPointsPercent(-percent);

    public abstract void SetDetectionTriggerNormalRadius();

    public abstract void SetDetectionTriggerBigRadius();

    /// <summary>From the next step on the player cannot be inside.</summary>
    public void SetDetectionTriggerMinimizeRadius() => SetDetectionTriggerRadius(0);

    public void SetDetectionTriggerRadius(float radius)
    {
        if (_detectionTrigger is not null)
        {
            _detectionTrigger.Radius = radius;
        }
    }

    protected abstract void OnPlayerToggleBefriending(Animal.ToggleBefriending toggled);

    protected override void OnStart() => SetDetectionTriggerNormalRadius();

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.ToggleBefriending>(OnPlayerToggleBefriending);
}
