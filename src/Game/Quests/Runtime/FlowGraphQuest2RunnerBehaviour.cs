/*
 * Ties a graph runner to its quest and passes the quest's start, resumption and finish to each
 * quest node in the graph.
 */
namespace Bramblemane.Game;

/// <summary>Runs one of a quest's graphs.</summary>
public class FlowGraphQuest2RunnerBehaviour : FlowGraphRunnerBehaviour
{
    public Quest2Asset Quest { get; private set; } = null!;

    public void Setup(Quest2Asset quest, FlowGraph? questGraph, FlowOverrides questOverrides)
    {
        // Set before Init, so that whatever Init sets going can already read the quest.
        Quest = quest;
        Init(questGraph, questOverrides);
    }

    public void Started() => Tell(node => node.ExecuteOnStarted(this));

    public void Resumed() => Tell(node => node.ExecuteOnResumed(this));

    public void Finished() => Tell(node => node.ExecuteOnFinished(this));

    private void Tell(Action<FlowGraphQuest2Node> execute)
    {
        foreach (var node in FindNodes<FlowGraphQuest2Node>())
        {
            execute(node);
        }
    }
}
