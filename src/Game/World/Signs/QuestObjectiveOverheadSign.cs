namespace Bramblemane.Game;

/// <summary>Tells above a thing that a quest needs it.</summary>
public sealed class QuestObjectiveOverheadSign : OverheadSignController
{
    public QuestObjective? QuestObjective { get; private set; }

    protected override bool HasSign => QuestObjective is not null;

    protected override NPCInteractionType FindState(Quest2Asset quest) =>
        IsCounted(quest) ? NPCInteractionType.None : Quest2Manager.GetQuestNpcInteractionType(quest, QuestObjective!);

    protected override void OnStart()
    {
        base.OnStart();
        ValidateOn<Quest2.TaskChangedEvent>();
    }

    protected override void OnWake()
    {
        base.OnWake();
        QuestObjective = Get<QuestObjectiveBehaviour>()?.QuestObjective;
        if (QuestObjective is null)
        {
            Log.OE(this, "ObjectiveOverheadsign on", SceneObject.Name, "doesnt have an Objective");
        }
    }

    /// <summary>One of several things loses its sign while the task still waits for the others.</summary>
    private bool IsCounted(Quest2Asset quest) => Get<QuestObjectiveAgent>() is { } agent
        && quest.Tasks.Exists(task => task is Quest2CounterTaskAsset counter && task.QuestObjective == QuestObjective && counter.HasCounted(agent.Number));
}
