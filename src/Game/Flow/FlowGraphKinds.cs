namespace Bramblemane.Game;

/// <summary>Answers a question at once: for conditions of quests and other graphs.</summary>
public sealed class FlowConditionalGraph : FlowGraph
{
    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        CheckEntry<ConditionalGraphEnterNode>(check);
        check.Require(FindNode<ConditionalGraphExitNode>() is not null, "", "never answers: it needs a ConditionalGraphExitNode");
    }
}

/// <summary>Runs on a volume of the world and begins when something enters or leaves it.</summary>
public sealed class FlowGraphTrigger : FlowGraph
{
    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        CheckEntry<FlowGraphTriggerNode>(check);
    }
}

/// <summary>Runs while its quest is under way.</summary>
public sealed class FlowGraphQuest2 : FlowGraph
{
    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(FindNode<FlowGraphQuest2Node>() is not null, "", $"needs a {nameof(FlowGraphQuest2Node)}");
    }
}

/// <summary>Runs on somebody or something that the player can turn to.</summary>
public sealed class FlowGraphNPCAgent : FlowGraph
{
    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        CheckEntry<FlowGraphNPCAgentNode>(check);
    }
}
