/*
 * Passes what happens to a runner on to the nodes of the kind concerned, always with that runner's
 * state, because all runners share the same nodes. Each registration of listeners needs one
 * matching removal: event nodes count them per state and throw for a state they do not know. Check
 * examines the content itself, for duplicate entries and for nodes that nothing leads to.
 */
namespace Bramblemane.Game;

/// <summary>A script of the game. Any number of runners can run it at the same time.</summary>
public class FlowGraph : NodeGraph
{
    public void RunStarterNodes(IFlowState state)
    {
        foreach (var node in FindNodes<StarterNode>())
        {
            node.Start(state);
        }
    }

    public void RegisterEventListeners(IFlowState state)
    {
        foreach (var node in FindNodes<FlowBaseEventNode>())
        {
            node.Register(state);
        }
    }

    public void UnregisterEventListeners(IFlowState state)
    {
        foreach (var node in FindNodes<FlowBaseEventNode>())
        {
            node.Unregister(state);
        }
    }

    public void Enable(IFlowState state)
    {
        foreach (var node in FindNodes<EventBehaviourNode>())
        {
            node.Enable(state);
        }
    }

    public void Disable(IFlowState state)
    {
        foreach (var node in FindNodes<EventBehaviourNode>())
        {
            node.Disable(state);
        }
    }

    public void Destroy(IFlowState state)
    {
        foreach (var node in FindNodes<EventBehaviourNode>())
        {
            node.Destroy(state);
        }
    }

    public void InvokeSignal(IFlowState state, GenericSignal? signal)
    {
        foreach (var node in FindNodes<EventSignalNode>())
        {
            node.Invoke(state, signal);
        }
    }

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        CheckEntry<SubGraphEnterNode>(check, isNeeded: false);
        CheckEntry<ConditionalGraphEnterNode>(check, isNeeded: false);
        // Entry nodes count as reached from the start, as they begin without a link leading to
        // them.
        var reached = new HashSet<Node>(FindNodes<FlowEntryNode>());
        check.Require(reached.Count > 0, "", "has no node where anything begins");
        // Walks a copy, because the set grows inside the loop.
        foreach (var entry in reached.ToArray())
        {
            reached.UnionWith(Reachable(entry));
        }

        // If entry A leads to B and nothing leads to C, only C is reported. Nodes that merely
        // answer values are not runner nodes and are left out.
        foreach (var node in FindNodes<FlowRunnerNode>().Where(node => !reached.Contains(node)))
        {
            check.Problem(node.NodeName, "is never run: nothing leads there");
        }
    }

    /// <summary>Code that runs a graph takes the first node of the kind it needs, so a second one would never run.</summary>
    protected void CheckEntry<T>(ContentCheck check, bool isNeeded = true)
        where T : FlowEntryNode
    {
        // An optional entry may occur 0 or 1 times, a needed one exactly once.
        var count = FindNodes<T>().Count();
        check.Require(count > 0 || !isNeeded, "", $"needs a {typeof(T).Name}");
        check.Require(count < 2, "", $"can have only one {typeof(T).Name}");
    }
}
