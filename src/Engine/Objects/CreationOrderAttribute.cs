namespace Bramblemane.Engine;

/// <summary>
/// Places a component class before (below 0) or after (above 0) the others whenever hooks of the same phase run:
/// level installers must stand before everything that asks them for something.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CreationOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
