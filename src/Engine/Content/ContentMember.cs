/*
 * Gives each class a cached list of the fields and properties that content may write, with the
 * marks on each one read once. Of makes the list through Collect on the first request and hands
 * out the same objects afterwards, and Find searches it by name. Callers then use Get and Set on a
 * live object without having to tell fields from properties.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>A field or property that content writes.</summary>
public sealed class ContentMember
{
    /// <summary>
    /// Collect asks Of for the base class while the entry for the derived one is still being made;
    /// GetOrAdd allows this because it runs the factory outside its locks.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, ContentMember[]> Known = new();
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;

    /// <summary>
    /// Collect passes in fields and properties only, so exactly one of _field and _property is set;
    /// Type, Info, Get and Set all rely on that.
    /// </summary>
    internal ContentMember(MemberInfo member)
    {
        _field = member as FieldInfo;
        _property = member as PropertyInfo;
        // Content never writes the underscore of a private field: _speed is found as "speed".
        Name = member.Name.TrimStart('_');
        Type = _field?.FieldType ?? _property!.PropertyType;
        IsRequired = member.IsDefined(typeof(RequiredAttribute));
        IsIdentity = member.IsDefined(typeof(IdentityAttribute));
        IsAcyclic = member.IsDefined(typeof(AcyclicAttribute));
        IdOf = member.GetCustomAttribute<IdOfAttribute>()?.Type;
        Rule = member.GetCustomAttribute<FieldRuleAttribute>();
    }

    public string Name { get; }

    public Type Type { get; }

    public MemberInfo Info => (MemberInfo?)_field ?? _property!;

    public bool IsRequired { get; }

    public bool IsIdentity { get; }

    public bool IsAcyclic { get; }

    /// <summary>The kind of entry whose saved id the member keeps.</summary>
    public Type? IdOf { get; }

    public FieldRuleAttribute? Rule { get; }

    /// <summary>The members of a class and of its bases, the base's first, each in written order.</summary>
    public static IReadOnlyList<ContentMember> Of(Type type) => Known.GetOrAdd(type, static type => [.. Collect(type)]);

    /// <summary>Content writes names in lower camel case; upper and lower case of the first letter are the same.</summary>
    public static ContentMember? Find(Type type, string name)
    {
        // The base's members stand first in the list, so they win if a derived class repeats a
        // name.
        foreach (var member in Of(type))
        {
            if (string.Equals(member.Name, name, StringComparison.OrdinalIgnoreCase))
            {
                return member;
            }
        }

        return null;
    }

    public bool Has<T>()
        where T : Attribute => Info.IsDefined(typeof(T));

    public object? Get(object owner) => _field is null ? _property!.GetValue(owner) : _field.GetValue(owner);

    /// <summary>For a member marked <see cref="SiblingAttribute"/>: the component that it asks for.</summary>
    internal Component? FindOn(Component owner) => owner.SceneObject.Components.FirstOrDefault(other => other != owner && Type.IsInstanceOfType(other));

    public void Set(object owner, object? value)
    {
        if (_field is null)
        {
            _property!.SetValue(owner, value);
        }
        else
        {
            _field.SetValue(owner, value);
        }
    }

    private static IEnumerable<ContentMember> Collect(Type type)
    {
        if (type.BaseType is { } basis && basis != typeof(object) && basis != typeof(ValueType))
        {
            foreach (var inherited in Of(basis))
            {
                yield return inherited;
            }
        }

        const BindingFlags Declared =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // GetMembers promises no order of its own, so the sort by token is what keeps the list
        // stable.
        foreach (var member in type.GetMembers(Declared).OrderBy(member => member.MetadataToken))
        {
            var isAuthored = member.IsDefined(typeof(AuthoredAttribute));
            // A public field that is readonly is left out unless it is marked; a backing field is
            // neither public nor marked and drops out here too.
            if (member is FieldInfo field && (isAuthored || (field.IsPublic && !field.IsInitOnly)))
            {
                yield return new ContentMember(field);
            }
            else if (member is PropertyInfo && isAuthored)
            {
                yield return new ContentMember(member);
            }
        }
    }
}
