namespace Bramblemane.Game;

/// <summary>
/// Friends are no obstacles, so the player and the horse may come to rest inside one. Whoever did, and has nothing else to do there, walks
/// the step or two to where there is room: once for each stop, so that two friends never go round each other for ever.
/// </summary>
public sealed class StepAsideOfFriends : Component
{
    private const double SecondsOfRest = 0.8;

    /// <summary>So long the player may take to press the button for what is within reach.</summary>
    private const double SecondsToAct = 4;

    /// <summary>Of friends who stop at the same moment one sets out first, and the next sees that there is room.</summary>
    private const double SecondsPerTurn = 0.4;

    private bool _hasCome;
    private double _restsSince;

    [Sibling]
    private PlayerController _controller = null!;

    [Sibling]
    private PlayerMover _mover = null!;

    [Sibling]
    private PlayerHorse _horse = null!;

    [Sibling]
    private PlayerInput _input = null!;

    [Sibling]
    private PlayerNPCS _npcs = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private MultiplayerGameManager? _friends;

    /// <summary>Whoever gets off leaves the horse where it was ridden to.</summary>
    private MoverBehaviour[] Movers => (_horse.MountedHorse, _horse.ActiveHorse.OrNone()) switch
    {
        ({ } ridden, _) => [ridden.Mover],
        (_, { FSM.CurrentState: HorseFSM.AIStates.Tame } waiting) => [_mover, waiting.Mover],
        _ => [_mover],
    };

    private bool IsBusy =>
        !_uiManager.IsScreenFree
        || !_inputManager.IsInCharge(_input)
        || _inputManager.FingersDown > 0
        || _befriendingManager.ActiveBefriendingAnimal is not null;

    protected override void OnStart()
    {
        Come();
        this.Listen<Player.WalkingDirectionEvent>(_ => Come());
        this.Listen<Player.WalkingToPositionEvent>(_ => Come());
        this.Listen<Player.TeleportedToEvent>(_ => Come());
        this.Listen<Player.ChangedMountEvent>(_ => Come());
    }

    protected override void OnStep()
    {
        if (!_hasCome || _friends is not { Room: { } room } friends)
        {
            return;
        }

        if (IsBusy || !_controller.IsStandingStill)
        {
            _restsSince = Clock.Time;
            return;
        }

        var patience = _npcs.FirstSearchNPC is null ? SecondsOfRest : SecondsToAct;
        if (Clock.Time - _restsSince < patience + (room.Players.IndexOf(room.LocalPlayer) * SecondsPerTurn))
        {
            return;
        }

        // Whoever is on the way will soon be gone.
        MoverBehaviour[] inside = [.. Movers.Where(mover => friends.FindFriendsInside(mover).Length > 0)];
        if (inside.SelectMany(friends.FindFriendsInside).All(friend => friend.IsStandingStill))
        {
            _hasCome = false;
            Array.ForEach(inside, mover => StepAside(mover, friends));
        }
    }

    /// <summary>No request of the player's, so nobody is told of one, and the next one ends it.</summary>
    private static void StepAside(MoverBehaviour mover, MultiplayerGameManager friends)
    {
        const float LongestWay = 5;
        var here = mover.Transform.Position;
        if (friends.FindRoomBesideFriends(mover, here, LongestWay) is var room && room != here)
        {
            mover.WalkToPosition(room, out _);
        }
    }

    private void Come() => (_hasCome, _restsSince) = (true, Clock.Time);
}
