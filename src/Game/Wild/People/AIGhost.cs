namespace Bramblemane.Game;

/// <summary>A stranger who stands about, and now and then hurries or strolls to another place worth seeing.</summary>
public sealed class AIGhost : Component
{
    private const float ChanceToGo = 0.2f;
    private const float ChanceToRun = 0.8f;

    private static readonly BetweenValues Pause = new(0.5f, 1.5f);

    private TreeRoot _tree = null!;

    /// <summary>The points of interest; without any it stays where it is.</summary>
    public Transform[] POIs { get; set; } = [];

    public Vector3 FindTarget() => POIs[Chance.Source.Next(POIs.Length)].Position;

    protected override void OnStart()
    {
        var mover = Get<CharacterMover>() ?? throw new InvalidOperationException($"{this} needs a {nameof(CharacterMover)} beside it.");
        _tree = new TreeRoot(new SelectorComposite(
            ObserverType.LowerPriority,
            new SequenceComposite(
                new IfTask(() => POIs.Length > 0 && Chance.Source.NextSingle() < ChanceToGo),
                new ActionTask(() => mover.SpeedType = Chance.Source.NextSingle() < ChanceToRun ? MoverSpeedType.Running : MoverSpeedType.Walking),
                new MoverMoveToTask(mover, FindTarget)),
            new SequenceComposite(
                new WaitForSecondsTask(() => Pause.Random),
                new WaitForSecondsTask(() => Pause.Random))));
    }

    protected override void OnStep() => _tree.Update();
}
