namespace Bramblemane.Game;

/// <summary>
/// Decides what a small animal does: it roams, flees, follows and answers a tap, and a wild one can be befriended.
/// Thieves have one too, without being anybody's breed.
/// </summary>
[CreationOrder(10)]
public sealed partial class CritterController : ComponentStateMachine<CritterController>
{
    private const float MeshSearch = 10;
    private const int AvoidancePriorities = 90;

    private Critter? _critter;
    private WildCritter? _wild;
    private Routine? _timedFlight;

    [Sibling]
    private NavigationAgent _agent = null!;

    /// <summary>The area that it strolls in; without one it goes where it likes.</summary>
    [Authored]
    private BoxCollider? _boundingCollider = null;

    [Authored]
    private float _turnReactivity = 40;

    [Authored]
    private bool _scaredOfPlayer = true;

    [Authored]
    private bool _followsPlayer;

    /// <summary>It answers a tap.</summary>
    [Authored]
    private bool _canInteract;

    /// <summary>For an animal without a breed to say it.</summary>
    [Authored]
    private float _fleeRange = 4;

    /// <summary>For an animal without a breed to give it a model.</summary>
    [Authored]
    private Animator? _animator = null;

    [Authored]
    private int _idleAnimation;

    [Authored]
    private int _walkAnimation = 1;

    [Authored]
    private int _runAnimation = 2;

    [Authored]
    private int _eatAnimation = 3;

    /// <summary>Head up and staring.</summary>
    [Authored]
    private int _suspiciousAnimation = 4;

    /// <summary>The moment before that, which warns the player.</summary>
    [Authored]
    private int _listenAnimation = 4;

    /// <summary>Shown in that moment too, since so small an animal's pose is hard to read from afar.</summary>
    [Authored]
    private SceneObject? _listenSign = null;

    [Authored]
    private Idle _idleState = new();

    [Authored]
    private Fleeing _fleeingState = new();

    [Authored]
    private Interacting _interactingState = new();

    [Authored]
    private Following _followingState = new();

    [Authored]
    private Alerted _alertedState = new();

    [Authored]
    private Interested _interestedState = new();

    [Authored]
    private Suspicious _suspiciousState = new();

    [Authored]
    private Panic _panicState = new();

    [Authored]
    private Docile _docileState = new();

    public enum CritterAIStates
    {
        None,
        Idle,
        Fleeing,
        Interacting,
        Following,
        Alerted,
        Interested,
        Suspicious,
        Panic,
        Docile,
    }

    public CritterMover? Mover { get; private set; }

    public CompanionData? CompanionData { get; private set; }

    public Animator? Animator => _animator ?? CompanionData?.Animator;

    public CritterAIStates CurrentAIState => CurrentState?.AIState ?? CritterAIStates.None;

    public CritterAIStates PreviousAIState => PreviousState?.AIState ?? CritterAIStates.None;

    public bool IsPanicking => CurrentState == _panicState;

    public bool IsInterested => CurrentState == _interestedState;

    public bool IsAlerted => CurrentState == _alertedState;

    public bool IsDocile => CurrentState == _docileState;

    public float FleeRange => CompanionData?.Data?.Breed.RedLightGreenLight?.ScareHorseDistance ?? _fleeRange;

    /// <summary>One that a spawner has placed keeps to the spawner's places.</summary>
    private bool IsFree => _wild?.Spawner is null;

    private WildCritter Wild => _wild ?? throw new InvalidOperationException($"{this} needs a {nameof(WildCritter)} beside it to be befriended.");

    public void SetIdling()
    {
        TrySetCharacterSpeedType(MoverSpeedType.Walking);
        SetState(_idleState, _critter);
    }

    public void SetTame(bool followPlayer)
    {
        (_scaredOfPlayer, _followsPlayer) = (false, followPlayer);
        SetIdling();
    }

    public void SetAlerted() => SetState(_alertedState, _critter);

    public void SetInterested() => SetState(_interestedState, _critter);

    public void SetSuspicious() => SetState(_suspiciousState, _critter);

    public void SetDocile() => SetState(_docileState, _critter);

    public void SetPanic()
    {
        SetState(_panicState, _critter);
        EventManager<Animal.BefriendingFailedEvent>.Invoke(new(SceneObject));
    }

    /// <summary>For so many seconds however far the player is; for 0 until it is out of the player's range.</summary>
    public void SetFleeing(float duration)
    {
        StopRoutines();
        SetState(_fleeingState, _critter);
        _timedFlight = duration > 0 ? StartRoutine(CoCalmDownAfter(duration)) : null;
    }

    public void OnInteract()
    {
        if (_canInteract && CurrentState != _fleeingState && !IsPanicking)
        {
            SetState(_interactingState, _critter);
        }
    }

    public void TrySetCharacterSpeedType(MoverSpeedType type) => Mover?.SpeedType = type;

    protected override void OnWake()
    {
        _agent.AvoidancePriority = Chance.Source.Next(AvoidancePriorities);
        _critter = Get<Critter>();
        _wild = Get<WildCritter>();
        Mover = Get<CritterMover>();
        CompanionData = Get<CompanionData>();
        Get<NPCAgentInteractable>()?.OnInteract += OnInteract;
    }

    protected override void OnStart()
    {
        FindNavMesh();
        Animator?.SkipsUnseen = true;
        if (_critter is { IsBefriended: true })
        {
            SetDocile();
        }
        else
        {
            SetIdling();
        }
    }

    protected override void OnDisable() => StopRoutines();

    protected override void OnStep()
    {
        Roaming.FaceTheWay(_agent, _turnReactivity);
        MindThePlayer(Roaming.DistanceToPlayer(Transform));
        base.OnStep();
    }

    private void MindThePlayer(float distance)
    {
        switch (CurrentAIState)
        {
            case CritterAIStates.Fleeing when IsFree && distance > FleeRange && _timedFlight is not { HasEnded: false }:
            case CritterAIStates.Interacting when _interactingState.IsOver:
            case CritterAIStates.Following when distance > _followingState.ActivationRadius:
                SetIdling();
                break;
            case CritterAIStates.Idle when _scaredOfPlayer && distance < FleeRange:
                SetState(_fleeingState, _critter);
                break;
            case CritterAIStates.Idle when !_scaredOfPlayer && _followsPlayer && distance <= _followingState.ActivationRadius:
                SetState(_followingState, _critter);
                break;
        }
    }

    private void FindNavMesh()
    {
        if (!_agent.IsOnMesh && Navigation.TryFindNearest(Transform.Position, MeshSearch, out var nearest, radius: _agent.Radius))
        {
            _agent.Warp(nearest);
        }
    }

    private void Show(int animation) => Animator?.SetAnimation(animation);

    private void Display(HorseOSD.States sign) => Get<HorseOSD>()?.Display = sign;

    /// <summary>A way that ends short of its goal is never complete.</summary>
    private bool HasArrived() => Mover!.IsPathComplete() || Mover.IsStandingStill;

    private IEnumerator<Wait?> CoCalmDownAfter(float duration)
    {
        yield return Wait.Seconds(duration);
        SetIdling();
    }
}
