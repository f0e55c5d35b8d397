/*
 * Chooses by a behaviour tree what somebody does at their place, from talking down to idly looking
 * round. Signals switch the talking state, while the distance to the player decides between facing
 * them, waving, and idling. The tree only sets a waving flag; OnStep updates the tree first and
 * then starts or stops the animation to match.
 */
namespace Bramblemane.Game;

/// <summary>
/// Somebody at their place: potters about, waves when the player is in sight, and faces whoever comes to talk. With idle
/// points they stroll from one to the next.
/// </summary>
public sealed class AIShopKeeper : AIBase
{
    private static readonly BetweenValues Pause = new(0.25f, 2);

    [Sibling]
    private CharacterMover _mover = null!;

    [Sibling]
    private CharacterAnims _anims = null!;

    private TreeRoot _root = null!;
    private bool _isTalking;
    private bool _isWaving;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Authored]
    private float _talkingDistance = 5;

    [Authored]
    private float _detectionDistance = 25;

    /// <summary>Degrees a second, towards the player and idly.</summary>
    [Authored]
    private float _rotateSpeed = 180;

    [Authored]
    private float _idleRotateSpeed = 25;

    /// <summary>How far they look round while they stand, in degrees.</summary>
    [Authored]
    private float _idleRotateAngleRandom = 50;

    [Authored]
    private Transform[] _idlePoints = [];

    [Authored]
    private GenericSignal? _signalTalkStart;

    [Authored]
    private GenericSignal? _signalTalkStop;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationWave = null!;

    /// <summary>
    /// The start signal sets the state and the stop signal clears it; any other signal leaves it as
    /// it was.
    /// </summary>
    public override void InvokeSignal(GenericSignal signal) =>
        _isTalking = signal == _signalTalkStart || (signal != _signalTalkStop && _isTalking);

    protected override void OnStart()
    {
        _mover.SpeedType = MoverSpeedType.Walking;
        // Order is priority. While talking, the second branch succeeds without doing anything,
        // which keeps the lower ones from moving the figure. A player 12 away fails the limit of 5
        // but meets that of 25, so the keeper waves and turns. The check for idle points must
        // precede the move, since drawing from an empty array throws.
        _root = new TreeRoot(new SelectorComposite(
            ObserverType.LowerPriority,
            new DoTask(ResetWaving),
            new SequenceComposite(new IfConditional(() => _isTalking)),
            new SequenceComposite(
                new IfConditional(() => DistanceToPlayer() <= _talkingDistance),
                new LookAtSceneObjectTask(Self, Player)),
            new SequenceComposite(
                new IfConditional(() => DistanceToPlayer() <= _detectionDistance),
                new ActionTask(() => _isWaving = true),
                new RotateTowardsSceneObjectTask(Self, () => _rotateSpeed * Clock.Delta, Player)),
            new SequenceComposite(
                new IfTask(() => _idlePoints.Length > 0),
                new MoverMoveToTask(_mover, () => Chance.Source.GetItems(_idlePoints, 1)[0].Position),
                new WaitForSecondsTask(() => Pause.Random)),
            new SequenceComposite(
                new RotateTowardsRotationTask(Self, () => _idleRotateSpeed * Clock.Delta, RandomRotation),
                new WaitForSecondsTask(() => Pause.Random))));
    }

    protected override void OnStep()
    {
        _root.Update();
        if (_isWaving)
        {
            _anims.PlayAnimation(_animationWave, checkCurrent: true);
        }
        else if (_anims.IsInLooping)
        {
            _anims.StopLooping();
        }
    }

    /// <summary>
    /// Fails on purpose, so that the selector goes on to the real branches. It has to stay first:
    /// the waving branch sets the flag again after it, and the others leave it false.
    /// </summary>
    private ReturnState ResetWaving()
    {
        _isWaving = false;
        return ReturnState.Failure;
    }

    private SceneObject Self() => SceneObject;

    private SceneObject Player() => _gameLevel.Player!.SceneObject;

    /// <summary>
    /// Without a player the distance is infinite, so both distance checks fail and the tasks behind
    /// them do not ask for a player who is missing.
    /// </summary>
    private float DistanceToPlayer() => _gameLevel.Player is { } player
        ? Vector3.Distance(Transform.Position, player.Transform.Position)
        : float.PositiveInfinity;

    /// <summary>
    /// Maps a draw from 0 to 1 onto both sides: 0.75 gives half of 50, a turn of 25 degrees. It is
    /// added to the present rotation, so headings can wander.
    /// </summary>
    private Quaternion RandomRotation() =>
        Transform.Rotation * Turn.Yaw(((2 * Chance.Source.NextSingle()) - 1) * _idleRotateAngleRandom);
}
