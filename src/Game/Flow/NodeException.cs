namespace Bramblemane.Game;

/// <summary>A node cannot go on. The message tells the way that led to it; the chain ends, its runner does not.</summary>
public sealed class NodeException : Exception
{
    public NodeException(Node node, params ReadOnlySpan<object?> parts)
        : base(Join([.. parts, FlowThread.GetCallstackInformationFull(node)]))
    {
    }

    /// <summary>Gives a failure below a node the same form.</summary>
    public NodeException(Exception cause)
        : base(Join([$"{cause.GetType().Name}: {cause.Message}", FlowThread.GetCallstackInformationFull()]), cause)
    {
    }

    private static string Join(ReadOnlySpan<object?> parts)
    {
        var text = "";
        foreach (var part in parts)
        {
            text += (part ?? "(null)") + " ";
        }

        return text;
    }
}
