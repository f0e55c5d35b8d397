namespace Bramblemane.Engine;

/// <summary>
/// Marks a property or a non-public field that content may write. Public fields need no mark.
/// What content may write is also what a copy of a live object takes over.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>The content check complains when an entry leaves this member unset.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class RequiredAttribute : Attribute;

/// <summary>A saved id: unique over all content, and never taken over by an entry that extends another.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class IdentityAttribute : Attribute;

/// <summary>
/// Marks a text, or a list of them, that keeps the saved id of entries of one kind. Content writes their names there.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class IdOfAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}

/// <summary>Following this reference from entry to entry must come to an end, as from a tag to its parent.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AcyclicAttribute : Attribute;

/// <summary>What authors are told when a text cannot be read as a value of this type; "{0}" stands for the text.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class WhenUnreadableAttribute(string message) : Attribute
{
    public string Message { get; } = message;
}

/// <summary>Names the one member that is meant when a component is written as a plain text: <c>Image: coin</c>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ShortFormAttribute(string member) : Attribute
{
    public string Member { get; } = member;
}
