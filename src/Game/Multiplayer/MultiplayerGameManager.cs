namespace Bramblemane.Game;

/// <summary>Shows the room what is the player's in this area, and shows the player the friends who are here.</summary>
public sealed class MultiplayerGameManager : Component, IInjectable
{
    /// <summary>Far more than a rider brings into an open area.</summary>
    private const int MostReplicasOfMember = 12;

    /// <summary>So long after the player has come, friends who turn out to be there already are given way to.</summary>
    private const double SecondsOfComing = 2;

    private readonly List<NetworkUnit> _units = [];
    private readonly Dictionary<int, NetworkHusk> _replicas = [];

    /// <summary>Members who have yet to be told what is the player's here.</summary>
    private readonly HashSet<int> _newcomers = [];

    /// <summary>However often others come and go, this game does not talk so much about it that it has to leave the room.</summary>
    private readonly Allowance _greetings = new(perSecond: 4, most: 30);

    private double _cameAt;

    /// <summary>The player has yet to hear of it, and has been in no other room since.</summary>
    private bool _hasLostRoom;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private MultiplayerManager _multiplayerManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Authored]
    [Required]
    private ReplicaTemplates _templates = null!;

    [Authored]
    private Rgba[] _playerColors = [new(1, 0, 0, 1), new(0, 1, 0, 1), new(0, 0, 1, 1)];

    public Room? Room => _multiplayerManager.Room;

    /// <summary>Those who take up room, riders and horses.</summary>
    private IEnumerable<NetworkHusk> Friends => _replicas.Values.Where(replica => replica.IsAlive() && replica is not CompanionNetworkHusk);

    /// <summary>None while the area is being entered or left, and where friends are not met.</summary>
    private SceneAsset? SharedScene =>
        _sceneManager is { IsSwitching: false, CurrentSceneInfo: { AvailableInMultiplayer: true } scene } ? scene : null;

    public void OnBindComplete()
    {
        this.Listen<Multiplayer.JoinedRoomEvent>(OnJoinedRoom);
        this.Listen<Multiplayer.LeftRoomEvent>(OnLeftRoom);
        this.Listen<Multiplayer.PlayerEnteredEvent>(OnPlayerEntered);
        this.Listen<Multiplayer.PlayerLeftEvent>(OnPlayerLeft);
        this.Listen<Multiplayer.PropertiesChangedEvent>(OnPropertiesChanged);
        this.Listen<Multiplayer.MessageEvent>(OnMessage);
        StartRoutine(CoArrive());
    }

    public void RegisterUnit(NetworkUnit unit)
    {
        if (!_units.Contains(unit))
        {
            _units.Add(unit);
        }

        DoSyncUnit(unit, targetActor: 0);
    }

    public void UnregisterUnit(NetworkUnit unit)
    {
        _units.Remove(unit);
        if (unit.ViewId > 0)
        {
            Room?.Send(new RoomMessage.DestroyView { ViewId = unit.ViewId });
        }
    }

    /// <summary>Where to stop for the player, or the player's horse, on the way to a place: not inside a friend.</summary>
    public Vector3 FindRoomBesideFriends(MoverBehaviour walker, Vector3 place, float longestWay = float.PositiveInfinity) => PlaceBesideFriends.FindRoom(
        walker,
        place,
        [.. Friends.Select(friend => friend.Mover)],
        [.. _units.Where(unit => unit is not CompanionNetwork).Select(unit => unit.Mover).Where(own => own != walker && own.MoverEnabled)],
        longestWay);

    /// <summary>The friends and their horses in whom the player, or the player's horse, stands now.</summary>
    public MoverBehaviour[] FindFriendsInside(MoverBehaviour walker) =>
        [.. Friends.Select(friend => friend.Mover).Where(friend => PlaceBesideFriends.IsInside(walker, friend))];

    /// <summary>The player, or the player's horse, would stand inside a friend there.</summary>
    public bool IsFriendAt(MoverBehaviour walker, Vector3 place) => Friends.Any(friend => !PlaceBesideFriends.LeavesRoom(friend.Mover, walker, place));

    public NetworkHusk? FindReplica(int viewId) => _replicas.GetValueOrDefault(viewId).OrNone();

    public Rgba GetPlayerColor(int viewId) => GetPlayerColor(Room?.OwnerOf(viewId));

    /// <summary>Clear for a member who has none.</summary>
    public Rgba GetPlayerColor(RoomPlayer? player) => _playerColors.ElementAtOrDefault(player?.ColorIndex ?? -1);

    protected override void OnStep()
    {
        if (_newcomers.Count > 0 && _greetings.TrySpend(1, Clock.RealTime))
        {
            var newcomer = _newcomers.First();
            _newcomers.Remove(newcomer);
            Greet(newcomer);
        }
    }

    /// <summary>The units stand where they belong only when the area has received the player.</summary>
    private IEnumerator<Wait?> CoArrive()
    {
        yield return Wait.While(() => _sceneManager.IsSwitching);
        Come();
    }

    private void OnJoinedRoom(Multiplayer.JoinedRoomEvent joined)
    {
        _hasLostRoom = false;
        Come();
    }

    private void Come()
    {
        _cameAt = Clock.Time;
        Greet(targetActor: 0);
    }

    private void OnPlayerEntered(Multiplayer.PlayerEnteredEvent entered) => _newcomers.Add(entered.Player.ActorNumber);

    private void OnPlayerLeft(Multiplayer.PlayerLeftEvent left)
    {
        _newcomers.Remove(left.Player.ActorNumber);
        RemoveReplicas(viewId => viewId / NetworkConst.ViewsPerActor == left.Player.ActorNumber);
        HandOutColors();
    }

    private void OnLeftRoom(Multiplayer.LeftRoomEvent left)
    {
        _newcomers.Clear();
        _units.ForEach(unit => unit.NetworkEnabled = false);
        RemoveReplicas(_ => true);
        if (left.WasLost)
        {
            _hasLostRoom = true;
            _sequenceManager.Enqueue(SequenceOrderType.HUD_Notification, TellOfLostRoom);
        }
    }

    private void TellOfLostRoom(int turn)
    {
        if (!_hasLostRoom)
        {
            _sequenceManager.Finish(turn);
            return;
        }

        _hasLostRoom = false;
        _dialogueManager.ShowInformation(
            TextSource.Translate(nameof(LocalizationEnum.ROOM_LOST)),
            TextSource.Translate(nameof(LocalizationEnum.ROOM_LOST_ABOUT)),
            TextSource.Translate(nameof(LocalizationEnum.APP_OK)),
            () => _sequenceManager.Finish(turn),
            showBackground: false);
    }

    private void OnPropertiesChanged(Multiplayer.PropertiesChangedEvent changed) =>
        EventManager<Multiplayer.ChangedColorEvent>.Invoke(new(changed.Player, GetPlayerColor(changed.Player)));

    private void OnMessage(Multiplayer.MessageEvent heard)
    {
        switch (heard.Message)
        {
            case RoomMessage.Spawn spawn when SharedScene is { } scene && spawn.SceneId == scene.Id:
                DoSpawnUnitHusk(heard.Sender, spawn);
                break;
            case RoomMessage.DestroyView destroyed:
                RemoveReplicas(viewId => viewId == destroyed.ViewId);
                break;
            case RoomMessage.RemoteCall call:
                FindReplica(call.ViewId)?.OnRemoteCall(call);
                break;
            case RoomMessage.StreamRecord record:
                FindReplica(record.ViewId)?.OnMultiplayerSerializeView(record);
                break;
        }
    }

    private void Greet(int targetActor)
    {
        HandOutColors();
        _units.ForEach(unit => DoSyncUnit(unit, targetActor));
    }

    private void DoSyncUnit(NetworkUnit unit, int targetActor)
    {
        if (Room is not { } room || SharedScene is not { } scene || !unit.CanSpawn)
        {
            return;
        }

        unit.NetworkEnabled = true;
        room.Send(unit.GetUnitData() with { SceneId = scene.Id }, targetActor);
        unit.SyncUnitData();
        StartRoutine(CoPostSync(unit));
    }

    /// <summary>A rider names the horse's view, so every unit of this step is announced first.</summary>
    private static IEnumerator<Wait?> CoPostSync(NetworkUnit unit)
    {
        yield return Wait.EndOfStep;
        unit.OrNone()?.PostSyncUnitData();
    }

    private void DoSpawnUnitHusk(RoomPlayer owner, RoomMessage.Spawn spawn)
    {
        // Announced again, it is only put where its owner is.
        if (FindReplica(spawn.ViewId) is { } known)
        {
            known.OnMultiplayerSerializeView(new() { Tag = RoomMessage.StreamRecord.Tags.Pose, Point = spawn.Position, Heading = spawn.Rotation });
            return;
        }

        if (_replicas.Keys.Count(viewId => Room!.OwnerOf(viewId) == owner) >= MostReplicasOfMember || _templates.Build(spawn) is not { } replica)
        {
            return;
        }

        replica.ViewId = spawn.ViewId;
        _replicas[spawn.ViewId] = replica;

        // A friend who has just arrived knows nothing yet of the units that were here before.
        if (replica is PlayerNetworkHusk)
        {
            _newcomers.Add(owner.ActorNumber);
        }

        if (Clock.Time - _cameAt < SecondsOfComing)
        {
            StartRoutine(CoGiveWay());
        }
    }

    /// <summary>A rider and the horse are announced in one step.</summary>
    private IEnumerator<Wait?> CoGiveWay()
    {
        yield return Wait.EndOfStep;
        if (Room is { } room && GameLevel.Instance is { } level)
        {
            PlaceBesideFriends.Take(level, [.. Friends.Select(replica => replica.Transform.Position)], room.Players.IndexOf(room.LocalPlayer), room.Players.Count);
        }
    }

    private void RemoveReplicas(Func<int, bool> isMeant)
    {
        foreach (var viewId in _replicas.Keys.Where(isMeant).ToArray())
        {
            FindReplica(viewId)?.Remove();
            _replicas.Remove(viewId);
        }
    }

    private void HandOutColors()
    {
        if (Room is not { IsMasterClient: true } room)
        {
            return;
        }

        var free = Enumerable.Range(0, _playerColors.Length).Except(room.Players.Select(player => player.ColorIndex ?? -1)).ToArray();
        foreach (var (player, index) in room.Players.Where(player => player.ColorIndex is null).Zip(free).ToArray())
        {
            room.SetColorIndex(player, index);
        }
    }
}
