using System.Text;

namespace Bramblemane.Game;

/// <summary>
/// Runs graphs: at once and depth first, all of them on one stack. It knows the needle that is executing and the way
/// that led here, which every error of a node prints.
/// </summary>
public static class FlowThread
{
    /// <summary>Far more than any graph needs, and far less than the process can bear.</summary>
    private const int DeepestStack = 500;
    private const int MostPrintedNodes = 50;

    private static readonly Stack<Node> Stack = new(100);

    /// <summary>Set when a chain ran away: nothing more runs until the whole stack has been left.</summary>
    private static bool _isAbandoned;

    /// <summary>The needle of the chain that is running, or null between chains.</summary>
    public static FlowNeedle? ExecutingNeedle { get; private set; }

    /// <summary>The nodes whose outputs are running now, the latest first.</summary>
    public static Node[] Callstack => Stack.ToArray();

    /// <summary>Runs an output with the needle that is executing.</summary>
    public static void ExecutePortConnector(Node node, RunnerOutput port)
    {
        if (!port.IsConnected || !CanGoDeeper(node))
        {
            return;
        }

        if (ExecutingNeedle is null)
        {
            Log.OE(node, "FlowThread Executing State is null, are you calling from a callback?");
        }

        Stack.Push(node);
        try
        {
            Execute(port);
        }
        finally
        {
            Pop();
        }
    }

    /// <summary>
    /// Starts a chain, or goes on with one that waited. Its errors are reported and end it here, so the code that raised
    /// the event or gave the answer never sees them. A runner that is gone goes on with nothing.
    /// </summary>
    public static void ContinuePortConnector(FlowNeedle needle, Node node, RunnerOutput port)
    {
        if (!port.IsConnected || needle.State.IsDestroyed || !CanGoDeeper(node))
        {
            return;
        }

        try
        {
            using (UsingState(needle, node))
            {
                Execute(port);
            }
        }
        catch (Exception exception) when (Report(exception, node))
        {
        }
    }

    /// <summary>Makes <paramref name="needle"/> the executing one until the result is disposed of.</summary>
    public static UsingStateData UsingState(FlowNeedle needle, Node node)
    {
        var scope = new UsingStateData(ExecutingNeedle);
        ExecutingNeedle = needle;
        Stack.Push(node);
        return scope;
    }

    /// <summary>
    /// Logs what ends a chain. Use it as an exception filter: filters run while the stack still stands, so the message
    /// can tell the way to the node that failed.
    /// </summary>
    public static bool Report(Exception exception, object context)
    {
        EngineLog.Exception(exception as NodeException ?? new NodeException(exception), context);
        ExecutingNeedle?.OnChainFailed();
        return true;
    }

    /// <summary>
    /// The way to <paramref name="current"/>, a node that failed while its value was read or its input ran, as lines of
    /// text; null when nothing is running.
    /// </summary>
    public static string? GetCallstackInformationFull(Node? current = null)
    {
        if (Stack.Count == 0)
        {
            return null;
        }

        var text = new StringBuilder("\n\nOwner: ").Append(ExecutingNeedle is { } executing ? OwnerName(executing) : "???").Append('\n');
        text.Append("FlowStack:\n");
        if (current is not null && current != Stack.Peek())
        {
            var between = new List<Node>();
            if (FindStackBetween(between, current, Stack.Peek()))
            {
                between.ForEach(node => AppendNode(text, node));
            }
            else
            {
                text.Append("[???]\n");
            }
        }

        foreach (var node in Stack.Take(MostPrintedNodes))
        {
            AppendNode(text, node);
        }

        if (Stack.Count > MostPrintedNodes)
        {
            text.Append($"and {Stack.Count - MostPrintedNodes} more\n");
        }

        text.Append("Needles:\n");
        for (var needle = ExecutingNeedle; needle is not null; needle = needle.Parent)
        {
            text.Append($"{needle.GetType().Name} : {OwnerName(needle)}\n");
        }

        return text.ToString();
    }

    /// <summary>Fills <paramref name="path"/> with the nodes on the first way from one node to another, the last one left out.</summary>
    public static bool FindStackBetween(List<Node> path, Node from, Node to) =>
        from.Graph == to.Graph && FindStackBetween(path, from, to, []);

    private static bool FindStackBetween(List<Node> path, Node from, Node to, HashSet<Node> seen)
    {
        if (from == to)
        {
            return true;
        }

        if (!seen.Add(from))
        {
            return false;
        }

        path.Add(from);
        foreach (var link in from.Graph.Links)
        {
            if ((link.From == from && FindStackBetween(path, link.To, to, seen))
                || (link.To == from && FindStackBetween(path, link.From, to, seen)))
            {
                return true;
            }
        }

        path.Remove(from);
        return false;
    }

    private static void Execute(RunnerOutput port)
    {
        foreach (var link in port.Links)
        {
            link.Execute();
        }
    }

    private static bool CanGoDeeper(Node node)
    {
        if (_isAbandoned)
        {
            return false;
        }

        if (Stack.Count < DeepestStack)
        {
            return true;
        }

        // A stack overflow could not be caught, so the whole run is given up while there is still room to say so.
        Log.OE(node, "The graph runs in a circle without a wait.", GetCallstackInformationFull());
        _isAbandoned = true;
        return false;
    }

    private static void Pop()
    {
        Stack.Pop();
        if (Stack.Count == 0)
        {
            _isAbandoned = false;
        }
    }

    private static void AppendNode(StringBuilder text, Node node) =>
        text.Append($"[{node.NodeIndex:D3}] {node.Graph.Name} : {node.NodeName}\n");

    private static string OwnerName(FlowNeedle needle) => needle.State.Owner?.Name ?? "???";

    /// <summary>An open scope; disposing of it makes the former needle the executing one again.</summary>
    public readonly struct UsingStateData(FlowNeedle? suspended) : IDisposable
    {
        public void Dispose()
        {
            ExecutingNeedle = suspended;
            Pop();
        }
    }
}
