namespace Bramblemane.Game;

/// <summary>Tells above a thing that a quest needs it.</summary>
public sealed class QuestObjectiveOverheadSign : OverheadSignController
{
    public QuestObjective? QuestObjective { get; private set; }

    protected override bool HasSign => QuestObjective is not null;

    protected override NPCInteractionType FindState(Quest2Asset quest) => Quest2Manager.GetQuestNpcInteractionType(quest, QuestObjective!);

    protected override void OnWake()
    {
        base.OnWake();
        QuestObjective = Get<QuestObjectiveBehaviour>()?.QuestObjective;
        if (QuestObjective is null)
        {
            Log.OE(this, "ObjectiveOverheadsign on", SceneObject.Name, "doesnt have an Objective");
        }
    }
}
