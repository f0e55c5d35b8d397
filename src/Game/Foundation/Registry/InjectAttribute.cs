namespace Bramblemane.Game;

/// <summary>
/// Marks a field that holds what is registered under exactly the field's type. A component's are filled before it wakes;
/// one that may do without declares its field nullable. Other objects call <see cref="ObjectExtension.Inject"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;

public static class ObjectExtension
{
    /// <summary>For objects that are no components: <c>this.Inject();</c> in the constructor.</summary>
    public static void Inject(this object target) => DependencyManager.Instance.Apply(target);
}
