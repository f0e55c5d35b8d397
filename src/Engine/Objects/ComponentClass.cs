/*
 * Reads by reflection, once per component type, what Lifecycle needs whenever it wakes, enables or
 * disables a component: its order, the repeating hooks it overrides and the members that want a
 * sibling. Of looks the type up in a shared dictionary and builds the entry on first use.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>What the loop has to know about a component class, worked out once.</summary>
internal sealed class ComponentClass
{
    private static readonly ConcurrentDictionary<Type, ComponentClass> Known = new();

    private ComponentClass(Type type)
    {
        Order = type.GetCustomAttribute<CreationOrderAttribute>(inherit: true)?.Order ?? 0;
        Steps = Overrides(type, nameof(Component.OnStep));
        LateSteps = Overrides(type, nameof(Component.OnLateStep));
        FixedSteps = Overrides(type, nameof(Component.OnFixedStep));
        Siblings = [.. FindSiblings(type)];
    }

    public int Order { get; }

    public bool Steps { get; }

    public bool LateSteps { get; }

    public bool FixedSteps { get; }

    public ContentMember[] Siblings { get; }

    public static ComponentClass Of(Component component) => Of(component.GetType());

    public static ComponentClass Of(Type type) => Known.GetOrAdd(type, static type => new(type));

    /// <summary>
    /// Climbs the base classes one by one with DeclaredOnly, because reflection on a derived type
    /// leaves out the private members of its bases.
    /// </summary>
    private static IEnumerable<ContentMember> FindSiblings(Type? type) => type is null
        ? []
        : type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(member => member.IsDefined(typeof(SiblingAttribute)))
            .Select(member => new ContentMember(member))
            .Concat(FindSiblings(type.BaseType));

    /// <summary>
    /// An override inherited from a class between counts too, as its declaring type is not
    /// Component either.
    /// </summary>
    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType
        != typeof(Component);
}
