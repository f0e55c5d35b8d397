namespace Bramblemane.Engine;

/// <summary>Marks a method of a node as an input: it runs when an output that leads there is run.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RunnerInputAttribute : Attribute;

/// <summary>Marks a property of a node as a value that inputs of other nodes can read. It is worked out anew on every read.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class OutputAttribute : Attribute;

/// <summary>
/// Marks an output that does not run within the call that reached its node, but after a wait or an answer.
/// Only through such an output may a graph lead back to where it was.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LaterAttribute : Attribute;
