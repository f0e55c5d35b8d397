/*
 * Resolves a track name to a place in the object tree and wraps the setter found there, so that
 * values can be written every step without another search. Find picks the object, component and
 * member; Writer or FieldWriter turns the setter into an action that takes a PropertyValue. Read
 * translates the authored keys into that same form, so it has to pack each type the way the writer
 * unpacks it. A type added to one side needs its counterpart on the other.
 */
using System.Numerics;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>The value of a property: up to four numbers, or an object, which cannot be interpolated.</summary>
internal readonly record struct PropertyValue(Vector4 Number, object? Thing = null);

/// <summary>One property of one object that clips write.</summary>
internal sealed class PropertyChannel
{
    /// <summary>
    /// The object or component written to. Write checks it before each call, and errors about
    /// unreadable keys are logged against it.
    /// </summary>
    private readonly Living _owner;
    private readonly Type _type;
    private readonly Action<PropertyValue> _write;

    private PropertyChannel(Living owner, Type type, Action<PropertyValue> write)
    {
        _owner = owner;
        _type = type;
        _write = write;
    }

    /// <summary>Null when there is no such object, component or property.</summary>
    public static PropertyChannel? Find(Transform root, string name)
    {
        // Only the last slash separates path from property: "Icon/CanvasGroup.alpha" gives the
        // path "Icon" and the property "CanvasGroup.alpha". Without a slash, end is -1, so the
        // root itself is meant and the slice from 0 keeps the whole name.
        var end = name.LastIndexOf('/');
        var transform = end < 0 ? root : root.Find(name[..end]);
        var property = name[(end + 1)..];
        if (transform is null)
        {
            return null;
        }

        switch (property)
        {
            case "position":
                return Of<Vector3>(transform.SceneObject, value => transform.LocalPosition = value);
            case "turn":
                return Of<Vector3>(transform.SceneObject, value => transform.LocalRotation = Turn.FromDegrees(value));
            case "scale":
                return Of<Vector3>(transform.SceneObject, value => transform.LocalScale = value);
            case "active":
                return Of<bool>(transform.SceneObject, value => transform.SceneObject.ActiveSelf = value);
        }

        // Exactly one dot means component and member. Anything else is looked up as a member of
        // the Transform.
        if (property.Split('.') is not [var componentName, var memberName])
        {
            return OfMember(transform.SceneObject, transform, property);
        }

        foreach (var component in transform.SceneObject.Components)
        {
            // The component's name must match in case, and the first match decides even if it
            // lacks the member. The member's own name is matched without regard to case.
            if (component.GetType().Name == componentName)
            {
                return OfMember(component, component, memberName);
            }
        }

        return null;
    }

    public void Write(PropertyValue value)
    {
        if (!_owner.IsDestroyed)
        {
            _write(value);
        }
    }

    /// <summary>Turns a key as written into a value of the property's type.</summary>
    public PropertyValue Read(ContentNode node)
    {
        // A single number written for a three-part property fills every part, so "2" as a scale
        // gives 2, 2, 2.
        if (_type == typeof(Vector3) && node.Kind == ContentKind.Text)
        {
            return new PropertyValue(new Vector4(Read<float>(node)));
        }

        return _type == typeof(float) || _type == typeof(int) ? new PropertyValue(new Vector4(Read<float>(node)))
            : _type == typeof(bool) ? new PropertyValue(new Vector4(Read<bool>(node) ? 1 : 0))
            : _type == typeof(Vector2) ? new PropertyValue(new Vector4(Read<Vector2>(node), 0, 0))
            : _type == typeof(Vector3) ? new PropertyValue(new Vector4(Read<Vector3>(node), 0))
            : _type == typeof(Vector4) ? new PropertyValue(Read<Vector4>(node))
            : _type == typeof(Rgba) ? new PropertyValue(Read<Rgba>(node))
            : new PropertyValue(default, ReadThing(node));
    }

    private static PropertyChannel Of<T>(Living owner, Action<T> write) => new(owner, typeof(T), Writer(write));

    private static PropertyChannel? OfMember(Living owner, object target, string name)
    {
        const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;
        // A property without a public setter does not count; the search then goes on among the
        // public fields.
        if (target.GetType().GetProperty(name, Public) is { SetMethod: { IsPublic: true } setter } property)
        {
            // A delegate of the property's own type spares a box for every value.
            var write = setter.CreateDelegate(typeof(Action<>).MakeGenericType(property.PropertyType), target);
            return new PropertyChannel(owner, property.PropertyType, Writer(write));
        }

        return target.GetType().GetField(name, Public) is { } field
            ? new PropertyChannel(owner, field.FieldType, FieldWriter(field, target))
            : null;
    }

    private static Action<PropertyValue> FieldWriter(FieldInfo field, object target)
    {
        var type = field.FieldType;
        return type == typeof(float) ? value => field.SetValue(target, value.Number.X)
            : type == typeof(Rgba) ? value => field.SetValue(target, ToColour(value))
            : type == typeof(bool) ? value => field.SetValue(target, value.Number.X >= 0.5f)
            : value => field.SetValue(target, value.Thing);
    }

    /// <summary>
    /// The delegate's exact type selects the unpacking. Numbers may arrive interpolated, so an int
    /// is rounded and a bool is true from 0.5 up: 0.4 writes false, 0.6 true. Other types travel as
    /// an object and go through the slower DynamicInvoke.
    /// </summary>
    private static Action<PropertyValue> Writer(Delegate write) => write switch
    {
        Action<float> number => value => number(value.Number.X),
        Action<int> whole => value => whole((int)MathF.Round(value.Number.X)),
        Action<bool> flag => value => flag(value.Number.X >= 0.5f),
        Action<Vector2> two => value => two(new Vector2(value.Number.X, value.Number.Y)),
        Action<Vector3> three => value => three(new Vector3(value.Number.X, value.Number.Y, value.Number.Z)),
        Action<Vector4> four => value => four(value.Number),
        Action<Rgba> colour => value => colour(ToColour(value)),
        _ => value => write.DynamicInvoke(value.Thing),
    };

    private static Rgba ToColour(PropertyValue value) => new(value.Number.X, value.Number.Y, value.Number.Z, value.Number.W);

    /// <summary>
    /// A key that does not yield a T becomes the type's default, such as 0 or false, after ReadAs
    /// has logged the problems.
    /// </summary>
    private T? Read<T>(ContentNode node) => ReadAs(typeof(T), node) is T value ? value : default;

    private object? ReadThing(ContentNode node) => ReadAs(_type, node);

    private object? ReadAs(Type type, ContentNode node)
    {
        var problems = new List<ContentProblem>();
        new ContentReader(Assets.Index, problems).TryRead(type, node, _type.Name, out var value);
        problems.ForEach(problem => EngineLog.Error(problem.ToString(), _owner));
        return value;
    }
}
