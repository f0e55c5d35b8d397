namespace Bramblemane.Game;

/// <summary>Something of the player's that friends in the room see: it tells them how it moves and what it acts out.</summary>
public abstract class NetworkUnit : Component
{
    private const int StepsPerRecord = Clock.StepsPerSecond / NetworkConst.SerializationRate;

    [Inject]
    private MultiplayerGameManager? _multiplayerGameManager;

    [Sibling]
    private NavigationAgent _agent = null!;

    private NetworkUnitWriter? _writer;
    private RoomMessage.StreamRecord? _lastRecord;
    private MoverSpeedType _lastSpeed;

    [Sibling]
    public MoverBehaviour Mover { get; private set; } = null!;

    /// <summary>0 while no room knows of it.</summary>
    public int ViewId { get; private set; }

    public virtual bool CanSpawn => true;

    public bool NetworkEnabled
    {
        get => ViewId > 0;
        set
        {
            if (value != NetworkEnabled)
            {
                ViewId = value ? Room!.AllocateViewId() : 0;
                _writer = value ? new NetworkUnitWriter(_agent) : null;
            }
        }
    }

    protected abstract byte SpawnType { get; }

    private Room? Room => _multiplayerGameManager?.Room;

    public void SyncNow() => _multiplayerGameManager?.RegisterUnit(this);

    public virtual RoomMessage.Spawn GetUnitData() =>
        new() { ViewId = ViewId, SpawnType = SpawnType, Position = Transform.Position, Rotation = NetworkUtils.PlanarRotationToFloat(Transform) };

    /// <summary>
    /// Sent right after the spawn event: a receiver who learns of the unit now has missed its last record, too.
    /// </summary>
    public virtual void SyncUnitData()
    {
        _lastRecord = null;
        SendSpeed(Mover.SpeedType);
    }

    /// <summary>What follows when all units of this step have been announced.</summary>
    public virtual void PostSyncUnitData()
    {
    }

    protected virtual void RegisterEvents()
    {
        this.Listen<Mover.ChangedSpeedEvent>(OnChangedSpeed);
        this.Listen<Animations.ChangedEvent>(OnChangedAnimation);
    }

    /// <summary>Calls that method of the unit's replicas; outside a room it does nothing.</summary>
    protected void Call(string method, int[]? numbers = null, string[]? texts = null)
    {
        if (NetworkEnabled)
        {
            Room?.Send(new RoomMessage.RemoteCall { ViewId = ViewId, Method = method, Numbers = numbers, Texts = texts });
        }
    }

    protected override void OnWake()
    {
        // The figures of menus and galleries stand in no area.
        if (_multiplayerGameManager is not null)
        {
            RegisterEvents();
        }
    }

    /// <summary>Not when it wakes: the code that makes a unit moves it to its place afterwards.</summary>
    protected override void OnStart() => SyncNow();

    protected override void OnStep()
    {
        if (_writer is null || Clock.Step % StepsPerRecord != 0)
        {
            return;
        }

        var record = _writer.Write() with { ViewId = ViewId };
        if (record != _lastRecord)
        {
            Room?.Send(_lastRecord = record);
        }
    }

    protected override void OnDestroy() => _multiplayerGameManager?.UnregisterUnit(this);

    private void OnChangedSpeed(Mover.ChangedSpeedEvent changed)
    {
        if (changed.SceneObject == SceneObject && changed.Speed != _lastSpeed)
        {
            SendSpeed(changed.Speed);
        }
    }

    private void OnChangedAnimation(Animations.ChangedEvent changed)
    {
        if (changed.SceneObject == SceneObject)
        {
            Call(nameof(NetworkHusk.OnChangedAnimationEvent), [(int)changed.Type, changed.Index]);
        }
    }

    private void SendSpeed(MoverSpeedType speed) => Call(nameof(NetworkHusk.OnChangedSpeedEvent), [(int)(_lastSpeed = speed)]);
}
