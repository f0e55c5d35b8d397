namespace Bramblemane.Game;

/// <summary>Lets the player ride: the horse's mover moves both, where the player steers.</summary>
public sealed class PlayerHorse : Component
{
    private const float StepsAside = 0.5f;

    /// <summary>
    /// The animations of getting on and off were made for a saddle at this place, and begin with the player turned so far
    /// towards it.
    /// </summary>
    private const float MountingYaw = 80;
    private static readonly Vector3 UsualSaddle = new(0, 1.5f, 0.06f);

    [Sibling]
    private PlayerController _controller = null!;

    [Sibling]
    private PlayerInput _input = null!;

    [Sibling]
    private PlayerDisplay _display = null!;

    [Sibling]
    private PlayerAnims _anims = null!;

    [Sibling]
    private NavigationAgent _agent = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private ParticlesManager _particlesManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    /// <summary>Seen when the player mounts a horse that could not like the player better.</summary>
    [Authored]
    private ParticleEvent? _heartParticleEvent;

    /// <summary>The horse that the player sits on, or null.</summary>
    public Horse? MountedHorse { get; private set; }

    public bool IsMounted => MountedHorse is not null;

    /// <summary>The player's main horse, mounted or not.</summary>
    public Horse? ActiveHorse => _gameLevel.ActiveHorse;

    /// <summary>The player got on from the horse's right, and will get off there unless something is in the way.</summary>
    public bool MountedFromRightSide { get; private set; }

    /// <summary>A skill challenge is using the rider.</summary>
    public bool UsingSkillGate { get; set; }

    private bool IsInStable => _gameLevel.SceneInformation?.IsStable == true;

    public void Mount(Horse horse)
    {
        if (IsMounted)
        {
            return;
        }

        _controller.Stop();
        _input.StopInput();
        MountedHorse = horse;
        MountedFromRightSide = Vector3.Dot(horse.Transform.Right, VectorUtils.FlatDirection(Transform.Position, horse.Transform.Position)) < 0;
        horse.NPCAgent.Enabled = false;
        _controller.SetOverrideMover(horse.Mover);
        _display.ChildModelTo(horse.HorseData.Parts?.Saddle);
        _display.EaseInto(
            Aside(MountedFromRightSide) - UsualSaddle, MountedFromRightSide ? -MountingYaw : MountingYaw, Transform.Position, Turn.YawOf(Transform.Forward));
        Transform.SetParent(horse.Transform, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
        _anims.SetMounted(true, MountedFromRightSide);
        ShowFriendship(horse);

        // It grazes in the yard as well, and would go on doing so under its rider.
        if (IsInStable || horse.FSM.CurrentState is HorseFSM.AIStates.TameGracing or HorseFSM.AIStates.TameWalking)
        {
            horse.FSM.SetState(HorseFSM.AIStates.Tame);
        }

        EventManager<Player.ChangedMountEvent>.Invoke(new(Player.ChangedMountEvent.ChangedType.Mounted));
    }

    public void Dismount()
    {
        if (MountedHorse is not { } horse)
        {
            return;
        }

        _controller.Stop();
        _input.StopInput();
        MountedHorse = null;
        horse.NPCAgent.Enabled = true;
        _controller.SetOverrideMover(null);
        _display.ChildModelTo(null);
        Transform.SetParent(null);
        var toRight = HasRoom(horse, MountedFromRightSide) || !HasRoom(horse, !MountedFromRightSide) ? MountedFromRightSide : !MountedFromRightSide;
        Transform.SetPose(BesideOf(horse, toRight), horse.Transform.Rotation);
        _display.EaseInto(
            UsualSaddle - Aside(toRight), 0, (horse.HorseData.Parts?.Saddle ?? horse.Transform).Position, Turn.YawOf(Transform.Forward));

        // A player who gets off a running horse keeps its speed at first instead of stopping in the air.
        _agent.Velocity = horse.Require<NavigationAgent>().Velocity;
        _anims.SetMounted(false, toRight);
        if (IsInStable)
        {
            horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        }

        EventManager<Player.ChangedMountEvent>.Invoke(new(Player.ChangedMountEvent.ChangedType.Unmounted));
    }

    /// <summary>A rider hangs below the horse's object, and has to come off it to stay in view while the horse is hidden.</summary>
    public void HangOnHorse(bool isHanging)
    {
        if (MountedHorse is not { } horse)
        {
            return;
        }

        _display.ChildModelTo(isHanging ? horse.HorseData.Parts?.Saddle : null);
        Transform.SetParent(isHanging ? horse.Transform : null);
        Transform.SetPose(horse.Transform.Position, horse.Transform.Rotation);
    }

    protected override void OnWake()
    {
        this.Listen<Animal.ToggleBefriending>(OnToggleBefriending);
    }

    private static Vector3 Aside(bool toRight) => new(toRight ? StepsAside : -StepsAside, 0, 0);

    private static Vector3 BesideOf(Horse horse, bool toRight) =>
        horse.Transform.Position + Vector3.Transform(Aside(toRight), horse.Transform.Rotation);

    /// <summary>The player must be able to walk on from there: the horse and a bush may leave no way out between them.</summary>
    private bool HasRoom(Horse horse, bool toRight)
    {
        const float HandsBreadth = 0.1f;
        const float WayOut = 1.2f;
        const int Ways = 8;
        var place = BesideOf(horse, toRight);
        if (!Navigation.TryFindNearest(place, 1, out var nearest, radius: _agent.Radius) || (nearest - place).Flattened().Length() >= HandsBreadth)
        {
            return false;
        }

        // The agent tells it only of where it stands; whoever asks has a place for the player next.
        Transform.Position = place;
        return Enumerable.Range(0, Ways).Any(way => _agent.RoomTowards(Vector3.Transform(Vector3.UnitZ, Turn.Yaw(way * 360f / Ways)), WayOut) >= WayOut);
    }

    private void ShowFriendship(Horse horse)
    {
        if (_heartParticleEvent is not null
            && horse.HorseData.Data?.Entry is { } entry
            && _userManager.LocalUser.Horses.GetFriendshipLevelAndPercent(entry).Level == _animalFriendshipManager.MaxLevel)
        {
            _particlesManager.PlayOneShot(_heartParticleEvent, horse.Transform);
        }
    }

    /// <summary>Animals cannot be befriended from the saddle.</summary>
    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Befriending)
        {
            Dismount();
        }
    }
}
