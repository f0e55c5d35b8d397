/*
 * Each step runs a behaviour tree, then turns the body and picks an animation from the flags the
 * tree has left. The tree's first task clears those flags and fails on purpose, after which the
 * branches are tried by rank: interact, flee, follow, stroll. The branches talk to the rest only
 * through shared fields, so a flag that a branch does not clear itself lasts until the next Reset.
 * A tap merely raises _isInteracting, which the tree picks up later.
 */
namespace Bramblemane.Game;

/// <summary>An animal that nobody befriends: it answers a tap, flees from the player or follows them, and else strolls about its area.</summary>
public sealed class AICritter : Component
{
    private const int MostAttempts = 30;
    private const int AvoidancePriorities = 90;

    private TreeRoot _root = null!;
    private Animator _animator = null!;
    /// <summary>
    /// What the tree wants played, or null for the plain movement animations. _playing trails it
    /// and names the one whose particles are running.
    /// </summary>
    private AnimationData? _randomAnimation;
    private AnimationData? _playing;
    private Vector3 _currentFleeingDirection;
    /// <summary>
    /// The agent's speed as found at the start; Reset gives it back before a branch is chosen.
    /// </summary>
    private float _strollingSpeed;
    private bool _isFleeing;
    private bool _isFollowing;
    private bool _isInteracting;

    [Sibling]
    private NavigationAgent _agent = null!;

    [Authored]
    [Required]
    private BoxCollider _boundingCollider = null!;

    [Authored]
    private float _turnReactivity = 40;

    [Authored]
    private bool _scaredOfPlayer = true;

    [Authored]
    private bool _followsPlayer;

    [Authored]
    private bool _canInteract;

    [Authored]
    private int _idleAnimation;

    [Authored]
    private int _walkAnimation = 1;

    [Authored]
    private int _runAnimation = 2;

    [Authored]
    private int _interactAnimation = 6;

    [Authored]
    private StateIdle _idleState = new();

    [Authored]
    private StateFleeing _fleeingState = new();

    [Authored]
    private StateInteracting _interactingState = new();

    [Authored]
    private StateFollowing _followingState = new();

    /// <summary>
    /// Or-ing means that a further tap cannot cancel one still being answered, and that nothing is
    /// raised when _canInteract is off.
    /// </summary>
    public void OnInteract() => _isInteracting |= _canInteract;

    public float DistanceToPlayer() => Roaming.DistanceToPlayer(Transform);

    /// <summary>Its own place when no other is found.</summary>
    public Vector3 AcquireTarget()
    {
        for (var attempt = 0; attempt < MostAttempts; attempt++)
        {
            // A draw counts only if the place is found and has navigable ground near it. The drawn
            // place is returned, not the nearest point, which is discarded.
            if (Roaming.TryDrawPlace(_boundingCollider, Transform.Position, _idleState.MaxMoveRange, out var place)
                && Navigation.TryFindNearest(place, _idleState.NavMeshSamplingRange, out _))
            {
                return place;
            }
        }

        return Transform.Position;
    }

    protected override void OnStart()
    {
        // Gives 0 to 89, so that animals close together mostly differ in priority.
        _agent.AvoidancePriority = Chance.Source.Next(AvoidancePriorities);
        // Must be read before the tree first runs, as Reset writes it back to the agent.
        _strollingSpeed = _agent.Speed;
        _animator = SceneObject.RequireInChildren<Animator>();
        _animator.SkipsUnseen = true;
        Get<NPCAgentInteractable>()?.OnInteract += OnInteract;
        _root = new TreeRoot(new SelectorComposite(ObserverType.LowerPriority, new DoTask(Reset), Interact(), Flee(), Follow(), Stroll()));
    }

    protected override void OnStep()
    {
        // The tree goes first, so that the animation and particles match the flags of this very
        // step.
        _root.Update();
        Roaming.FaceTheWay(_agent, _turnReactivity);
        _animator.SetAnimation(ChooseAnimation());
        UpdateParticles();
    }

    /// <summary>Fails, so that the tree goes on to choose what comes next.</summary>
    private ReturnState Reset()
    {
        (_randomAnimation, _isFleeing, _isFollowing) = (null, false, false);
        (_agent.IsHeld, _agent.Speed) = (false, _strollingSpeed);
        return ReturnState.Failure;
    }

    /// <summary>
    /// The flag is cleared last, so the animal faces the player for the whole Duration and then is
    /// free for another tap. If no pastime was picked, ChooseAnimation falls back to
    /// _interactAnimation.
    /// </summary>
    private SequenceComposite Interact() => new(
        new IfConditional(() => _isInteracting),
        new ActionTask(() => _randomAnimation = AnimationData.Pick(_interactingState.RandomAnimations)),
        new ParallelComposite(new ActionTask(() => Roaming.FacePlayer(Transform)), new WaitForSecondsTask(() => _interactingState.Duration)),
        new ActionTask(() => (_randomAnimation, _isInteracting) = (null, false)));

    /// <summary>
    /// The direction is taken once and kept until the interval ends; the next pass measures anew.
    /// With the default FleeRange of 4, a player at 3.9 sets it off and one at exactly 4 does not.
    /// </summary>
    private SequenceComposite Flee() => new(
        new IfConditional(() => _scaredOfPlayer && DistanceToPlayer() < _fleeingState.FleeRange),
        new ActionTask(() => (_isFleeing, _currentFleeingDirection) = (true, Roaming.AwayFromPlayer(Transform))),
        new ParallelComposite(
            new ActionTask(() => Roaming.Flee(_agent, _currentFleeingDirection, _fleeingState.Speed, _fleeingState.VelocityReactivity)),
            new WaitForSecondsTask(() => _fleeingState.DirectionUpdateInterval)));

    /// <summary>
    /// The wait ends the pass, so the way to a moving player is sought again about every half
    /// second by default, as long as the player stays within ActivationRadius.
    /// </summary>
    private SequenceComposite Follow() => new(
        new IfConditional(() => _followsPlayer && DistanceToPlayer() < _followingState.ActivationRadius),
        new ActionTask(() => _isFollowing = true),
        new ActionTask(() => Roaming.HeadForPlayer(_agent)),
        new ParallelComposite(
            new ActionTask(() => Roaming.KeepPace(_agent, _followingState.Speed, _followingState.SlowdownRadius, _followingState.StopRadius)),
            new WaitForSecondsTask(() => _followingState.PathRefreshInterval)));

    /// <summary>
    /// Has no condition and so comes last, as the fallback. The pause is a random share of
    /// MaxWaitTime: a draw of 0.4 with the default 5 gives 2 seconds. The pastime is cleared
    /// afterwards, or it would hide the walk animation.
    /// </summary>
    private SequenceComposite Stroll() => new(
        new NMAMoveToTask(_agent, AcquireTarget),
        new ActionTask(() => _randomAnimation = AnimationData.Pick(_idleState.RandomAnimations)),
        new WaitForSecondsTask(() => _idleState.MaxWaitTime * Chance.Source.NextSingle()),
        new ActionTask(() => _randomAnimation = null));

    /// <summary>
    /// The first match wins, so the order is the rank: a pastime covers all else, and a follower
    /// that is held stands idle instead of walking on the spot.
    /// </summary>
    private int ChooseAnimation() => this switch
    {
        { _randomAnimation: { } pastime } => pastime.Animation,
        { _isInteracting: true } => _interactAnimation,
        { _isFollowing: true, _agent.IsHeld: true } => _idleAnimation,
        { _isFollowing: true } => _followingState.Run ? _runAnimation : _walkAnimation,
        _ when Roaming.IsMoving(_agent) => _isFleeing ? _runAnimation : _walkAnimation,
        _ => _idleAnimation,
    };

    private void UpdateParticles()
    {
        // Acts only on a change; otherwise the particles would be started again at each step.
        if (_playing != _randomAnimation)
        {
            _playing?.StopParticles();
            _playing = _randomAnimation;
            _playing?.PlayParticles();
        }
    }

    public sealed class StateIdle
    {
        public float MaxWaitTime = 5;
        public float NavMeshSamplingRange = 10;
        public float MaxMoveRange = 10;
        public List<AnimationData> RandomAnimations = [];
    }

    public sealed class StateFleeing
    {
        public float FleeRange = 4;
        public float Speed = 6;
        public float DirectionUpdateInterval = 0.6f;
        public float VelocityReactivity = 15;
    }

    public sealed class StateInteracting
    {
        public float Duration = 4;
        public List<AnimationData> RandomAnimations = [];
    }

    public sealed class StateFollowing
    {
        public float ActivationRadius = 5;
        public float PathRefreshInterval = 0.5f;
        public float SlowdownRadius = 1;
        public float StopRadius = 0.5f;
        public float Speed = 1;
        /// <summary>
        /// Chooses the animation only; the pace comes from Speed.
        /// </summary>
        public bool Run;
    }
}
