namespace Bramblemane.Game;

/// <summary>Says how a task is done. It runs while the task is open, and many tasks can share it, since its nodes ask the task.</summary>
public sealed class FlowGraphTask : FlowGraph
{
    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        CheckEntry<OpenTaskNode>(check);
        check.Require(FindNode<TaskProgressNode>() is not null, "", $"never finishes its task: it needs a {nameof(TaskProgressNode)}");
    }
}
