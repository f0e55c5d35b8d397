/*
 * Finds by reflection the methods and properties that a node's class marks as ports, and keeps
 * them by name. Of looks them up by the node's runtime type and shares the result through Known
 * among all nodes of that class.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>The ports that a class of nodes declares by methods and properties; the others are its fields.</summary>
internal sealed class NodeClass
{
    private static readonly ConcurrentDictionary<Type, NodeClass> Known = new();

    private NodeClass(Type type)
    {
        // Only public methods are found. Names that differ in letter case alone, or marked
        // overloads, make ToDictionary throw.
        Inputs = type.GetMethods()
            .Where(method => method.IsDefined(typeof(RunnerInputAttribute)))
            .ToDictionary(method => method.Name, StringComparer.OrdinalIgnoreCase);
        Outputs = type.GetProperties()
            .Where(property => property.IsDefined(typeof(OutputAttribute)))
            .ToDictionary(property => property.Name, property => property.GetMethod!, StringComparer.OrdinalIgnoreCase);
    }

    public IReadOnlyDictionary<string, MethodInfo> Inputs { get; }

    public IReadOnlyDictionary<string, MethodInfo> Outputs { get; }

    public static NodeClass Of(Node node) => Known.GetOrAdd(node.GetType(), static type => new NodeClass(type));
}
