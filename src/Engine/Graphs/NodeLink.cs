namespace Bramblemane.Engine;

public enum NodeLinkKind
{
    /// <summary>The second node runs within the call that ran the first.</summary>
    Runs,

    /// <summary>The second node runs some time after the first.</summary>
    RunsLater,

    /// <summary>The first node reads a value of the second.</summary>
    Reads,
}

/// <summary>A connection as seen from outside: for checks and messages, not for running a graph.</summary>
public readonly record struct NodeLink(Node From, string Port, Node To, NodeLinkKind Kind);
