namespace Bramblemane.Game;

/// <summary>Lets the player turn to a thing for as long as an open task is about it.</summary>
public sealed class QuestObjectiveAgent : NPCAgent
{
    [Sibling]
    private QuestObjectiveBehaviour _objective = null!;

    /// <summary>Tells apart several things of one objective, each of which counts once; from 0 to 30.</summary>
    [Authored]
    private int _number;

    [Inject]
    private QuestTaskManager _questTaskManager = null!;

    public override bool CanNavigateTo => CanActivate;

    public override bool CanClickOn => CanActivate;

    public override bool CanActivate => Runner is { } runner && (runner.Task as Quest2CounterTaskAsset)?.HasCounted(_number) != true;

    public int Number => _number;

    private FlowGraphTaskRunner? Runner => _questTaskManager.FindTask(_objective.QuestObjective!);

    public override void Activate() => Runner?.TurnTo(_number);
}
