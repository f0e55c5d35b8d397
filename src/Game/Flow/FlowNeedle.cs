namespace Bramblemane.Game;

/// <summary>One line of execution through a graph: for whom it runs, with which overrides, and what it was split from.</summary>
public class FlowNeedle(IFlowState state, FlowOverrides overrides, FlowNeedle? parent = null)
{
    public IFlowState State { get; } = state;

    public FlowOverrides Overrides { get; } = overrides;

    public FlowNeedle? Parent { get; } = parent;

    /// <summary>True when <paramref name="instance"/> is this needle or one that it was split from.</summary>
    public bool IsNeedle(FlowNeedle instance)
    {
        for (var needle = this; needle is not null; needle = needle.Parent)
        {
            if (needle == instance)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The nearest needle of kind <typeparamref name="T"/>, from this one upward.</summary>
    public T? IsNeedle<T>()
        where T : FlowNeedle
    {
        for (var needle = this; needle is not null; needle = needle.Parent)
        {
            if (needle is T match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>
    /// A node behind this needle threw. The failed chain is still on the stack, so only note it here and act later.
    /// </summary>
    protected internal virtual void OnChainFailed() => Parent?.OnChainFailed();
}

/// <summary>Carries what an event told, or the element of a list, to all nodes behind it.</summary>
public sealed class FlowDataNeedle<T> : FlowNeedle
{
    public FlowDataNeedle(IFlowState state, T data)
        : base(state, state.Overrides) => Data = data;

    public FlowDataNeedle(FlowNeedle parent, T data)
        : base(parent.State, parent.Overrides, parent) => Data = data;

    public T Data { get; }
}

/// <summary>A run of one graph inside another. The events of the inner graph reach the runner until the first exit.</summary>
public sealed class FlowSubNeedle : FlowNeedle
{
    private readonly FlowGraph _subGraph;
    private bool _isUsed;

    public FlowSubNeedle(FlowNeedle caller, FlowOverrides overrides, RunFlowGraphNode invoker, FlowGraph subGraph)
        : base(caller.State, overrides, caller)
    {
        Invoker = invoker;
        _subGraph = subGraph;
        State.RegisterSubNeedle(this);
    }

    public RunFlowGraphNode Invoker { get; }

    public void RegisterEventListeners() => _subGraph.RegisterEventListeners(State);

    public void UnregisterEventListeners() => _subGraph.UnregisterEventListeners(State);

    /// <summary>Takes the exit: true for the first one alone, since a run leaves its sub-graph once.</summary>
    public bool Use()
    {
        if (_isUsed)
        {
            return false;
        }

        _isUsed = true;
        State.UnregisterSubNeedle(this);
        return true;
    }
}
