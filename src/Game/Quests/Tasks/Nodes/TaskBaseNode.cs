namespace Bramblemane.Game;

/// <summary>A node that acts on the task whose graph it stands in.</summary>
public abstract class TaskBaseNode : FlowRunnerNode
{
    protected FlowGraphTaskRunner Runner => GetFlowState() as FlowGraphTaskRunner ?? throw NodeError("The graph does not run for a task.");

    protected override void Check(ContentCheck check) =>
        check.Require(Graph is FlowGraphTask, NodeName, $"can only stand in a {nameof(FlowGraphTask)}");
}
