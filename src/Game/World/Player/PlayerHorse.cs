namespace Bramblemane.Game;

/// <summary>Lets the player ride: the horse's legs carry the player, who still decides the way.</summary>
public sealed class PlayerHorse : Component
{
    private const float StepsAside = 0.5f;

    private PlayerController _controller = null!;
    private PlayerInput _input = null!;
    private PlayerDisplay _display = null!;
    private PlayerAnims _anims = null!;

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

    /// <summary>The player got on from the horse's right, and will get off there.</summary>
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
        _display.ChildModelTo(horse.HorseData.Parts?.Saddle, (Transform.Position - BesideOf(horse)).Flattened());
        Transform.SetParent(horse.Transform, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = Quaternion.Identity;
        _anims.SetMounted(true, MountedFromRightSide);
        ShowFriendship(horse);
        if (IsInStable)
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
        Transform.SetPose(BesideOf(horse), horse.Transform.Rotation);
        _anims.SetMounted(false, MountedFromRightSide);
        if (IsInStable)
        {
            horse.FSM.SetState(HorseFSM.AIStates.TameGracing);
        }

        EventManager<Player.ChangedMountEvent>.Invoke(new(Player.ChangedMountEvent.ChangedType.Unmounted));
    }

    protected override void OnWake()
    {
        this.Inject();
        _controller = Get<PlayerController>()!;
        _input = Get<PlayerInput>()!;
        _display = Get<PlayerDisplay>()!;
        _anims = Get<PlayerAnims>()!;
    }

    protected override void OnEnable() => EventManager<Animal.ToggleBefriending>.Subscribe(OnToggleBefriending);

    protected override void OnDisable() => EventManager<Animal.ToggleBefriending>.Unsubscribe(OnToggleBefriending);

    /// <summary>Where the player gets on and off.</summary>
    private Vector3 BesideOf(Horse horse) =>
        horse.Transform.Position + (horse.Transform.Right * (MountedFromRightSide ? StepsAside : -StepsAside));

    private void ShowFriendship(Horse horse)
    {
        if (_heartParticleEvent is not null
            && horse.HorseData.Data?.Entry is { } entry
            && _userManager.LocalUser.Horses.GetFriendshipLevelAndPercent(entry).Level == _animalFriendshipManager.MaxLevel)
        {
            _particlesManager.PlayOneShot(_heartParticleEvent, horse.Transform);
        }
    }

    /// <summary>Nobody is befriended from above.</summary>
    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        if (toggled.Befriending)
        {
            Dismount();
        }
    }
}
