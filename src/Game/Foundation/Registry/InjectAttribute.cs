namespace Bramblemane.Game;

/// <summary>
/// Marks a field that <see cref="ObjectExtension.Inject"/> fills with what is registered under exactly the field's type.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;

public static class ObjectExtension
{
    /// <summary>Call it when the object is created or started: <c>this.Inject();</c></summary>
    public static void Inject(this object target) => DependencyManager.Instance.Apply(target);
}
