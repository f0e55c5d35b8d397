namespace Bramblemane.Game;

/// <summary>The quest for which the graph runs, so that one graph can serve many.</summary>
public sealed class OwnQuestNode : FlowBaseNode
{
    [Output]
    public Quest2Asset Quest => (GetFlowState() as FlowGraphQuest2RunnerBehaviour ?? throw NodeError("The graph does not run for a quest.")).Quest;
}
