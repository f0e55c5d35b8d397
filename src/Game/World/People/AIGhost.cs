/*
 * Runs a behaviour tree with three branches in order of priority: answer the player's emoji, go to
 * a point of interest, or wait and perhaps glance aside. The event handler does not act itself; it
 * leaves a flag and a time, which the answering branch reads in a later update of the tree. Points
 * of interest are set from outside, and chance decides when one is visited.
 */
namespace Bramblemane.Game;

/// <summary>A stranger who stands about, now and then hurries or strolls to another place worth seeing, and may smile back at the player.</summary>
public sealed class AIGhost : Component
{
    private const float ChanceToGo = 0.2f;
    private const float ChanceToRun = 0.8f;
    private const float ChanceToGlance = 0.2f;
    private const float GlanceDegrees = 30;

    private static readonly BetweenValues Pause = new(0.5f, 1.5f);

    private TreeRoot _tree = null!;
    private bool _showEmoji;
    private double _delayEmoji;

    [Sibling]
    private CharacterMover _mover = null!;

    [Sibling]
    private CharacterEmote _emote = null!;

    [Authored]
    private float _emojiActivationDistance = 5;

    /// <summary>From 0, never, to 1.</summary>
    [Authored]
    private BetweenValues _emojiChancesResponse = new(0.7f, 1);

    /// <summary>In seconds.</summary>
    [Authored]
    private BetweenValues _emojiShowDelay = new(0.4f, 1.2f);

    /// <summary>Rests while nobody sees the stranger.</summary>
    [Authored]
    private Animator? _animator = null;

    /// <summary>The points of interest; without any it stays where it is.</summary>
    public Transform[] POIs { get; set; } = [];

    /// <summary>
    /// Needs at least one point, because indexing an empty array throws; GoToTarget checks the
    /// length first. The same point may come up twice running.
    /// </summary>
    public Vector3 FindTarget() => POIs[Chance.Source.Next(POIs.Length)].Position;

    protected override void OnStart()
    {
        _animator?.SkipsUnseen = true;
        _tree = new TreeRoot(new SelectorComposite(ObserverType.LowerPriority, AnswerEmoji(), GoToTarget(), WaitAndIdle()));
        this.Listen<Player.EmojiEvent>(OnPlayerEmoji);
    }

    protected override void OnStep() => _tree.Update();

    private static bool Happens(float chance) => Chance.Source.NextSingle() < chance;

    /// <summary>
    /// The flag is cleared before the turn and the smile, so one request gets one answer and an
    /// emoji shown meanwhile can raise it again.
    /// </summary>
    private SequenceComposite AnswerEmoji() => new(
        new IfConditional(() => _showEmoji && Clock.Time > _delayEmoji),
        new ActionTask(() => _showEmoji = false),
        new RotateTowardsSceneObjectTask(() => SceneObject, () => 360 * Clock.Delta, () => GameLevel.Instance!.Player!.SceneObject),
        new WaitForSecondsTask(() => 0.1f),
        new ActionTask(() => _emote.Show(EmojiType.Smily)),
        new WaitForSecondsTask(() => 2));

    /// <summary>
    /// With 0.2 to go and 0.8 to run, 16 rolls in a hundred lead to a run and 4 to a walk. A failed
    /// roll leaves the selector to WaitAndIdle.
    /// </summary>
    private SequenceComposite GoToTarget() => new(
        new IfTask(() => POIs.Length > 0 && Happens(ChanceToGo)),
        new ActionTask(() => _mover.SpeedType = Happens(ChanceToRun) ? MoverSpeedType.Running : MoverSpeedType.Walking),
        new MoverMoveToTask(_mover, FindTarget));

    /// <summary>
    /// The glance usually fails its roll; the decorator turns that into success, so the second
    /// pause still follows.
    /// </summary>
    private SequenceComposite WaitAndIdle() => new(
        new WaitForSecondsTask(() => Pause.Random),
        new ReturnSuccessDecorator(new SequenceComposite(
            new IfTask(() => Happens(ChanceToGlance)),
            new RotateTowardsRotationTask(() => SceneObject, () => 180 * Clock.Delta, Glance))),
        new WaitForSecondsTask(() => Pause.Random));

    /// <summary>
    /// Counted from the present heading, so glances add up and the first heading is not restored.
    /// </summary>
    private Quaternion Glance() => Turn.Yaw(Turn.YawOf(Transform.Forward) + new BetweenValues(-GlanceDegrees, GlanceDegrees).Random);

    private void OnPlayerEmoji(Player.EmojiEvent shown)
    {
        // The chance is itself drawn from a range, then rolled against. Another emoji that passes
        // before the answer starts the delay anew.
        if (Happens(_emojiChancesResponse.Random) && Roaming.DistanceToPlayer(Transform) < _emojiActivationDistance)
        {
            (_showEmoji, _delayEmoji) = (true, Clock.Time + _emojiShowDelay.Random);
        }
    }
}
