namespace Bramblemane.Engine;

/// <summary>
/// Marks a field or property that holds another component of the same object. It is filled before the component wakes,
/// and the content check reports an object that lacks the other component.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SiblingAttribute : Attribute;
