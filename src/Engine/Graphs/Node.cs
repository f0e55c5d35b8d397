namespace Bramblemane.Engine;

/// <summary>
/// One event, step or question of a graph. Its members are its ports, under their own names:
/// <list type="bullet">
/// <item>a method marked <see cref="RunnerInputAttribute"/> is what the node does,</item>
/// <item>a <see cref="RunnerOutput"/> field is where it goes on, an array of them a list of ways,</item>
/// <item>an <see cref="Input{T}"/> field is a value it needs, a property marked <see cref="OutputAttribute"/> one it gives,</item>
/// <item>a field of a node class, or an array of one, names other nodes of the graph that it works with,</item>
/// <item>every other public field is a plain setting.</item>
/// </list>
/// A graph is shared by all who run it, so nodes keep nothing that belongs to one run.
/// </summary>
public abstract class Node
{
    /// <summary>The node's name in its graph.</summary>
    public string NodeName { get; internal set; } = "";

    /// <summary>The node's place in the order of its graph.</summary>
    public int NodeIndex { get; internal set; }

    public NodeGraph Graph { get; internal set; } = null!;

    /// <summary>Called once, when all nodes of the graph are read and linked.</summary>
    protected internal virtual void Init()
    {
    }

    /// <summary>Rules that no port type can express; part of the content check only.</summary>
    protected internal virtual void Check(ContentCheck check)
    {
    }

    public override string ToString() => $"{Graph?.Name}.{NodeName}";
}
