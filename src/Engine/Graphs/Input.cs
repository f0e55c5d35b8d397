using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>A value that a node takes from another node's output, or else from its own entry.</summary>
public struct Input<T> : IInput
{
    private T? _own;
    private Func<T?>? _source;

    public readonly bool IsConnected => _source is not null;

    readonly bool IInput.IsSet => IsConnected || _own is not (null or "");

    readonly Type IInput.ValueType => typeof(T);

    /// <summary>Lets a node give its input a default: <c>public Input&lt;int&gt; Frames = 1;</c></summary>
    public static implicit operator Input<T>(T own) => new() { _own = own };

    /// <summary>Asks the connected node now; nothing is remembered between two reads.</summary>
    public readonly T? Read() => _source is null ? _own : _source();

    void IInput.SetOwn(object? value) => _own = (T?)value;

    void IInput.Connect(Node node, MethodInfo getter)
    {
        var type = getter.ReturnType;
        if (type == typeof(T) || (!type.IsValueType && typeof(T).IsAssignableFrom(type)))
        {
            _source = getter.CreateDelegate<Func<T?>>(node);
            return;
        }

        // A more general output may or may not hold what is asked for: "any asset" read as an item.
        var read = BoxedGetter.Create(node, getter);
        _source = typeof(T).IsEnum && type == typeof(int) ? () => (T)read()! : () => read() is T value ? value : default;
    }
}

/// <summary>What the reader of graphs needs of any <see cref="Input{T}"/>.</summary>
internal interface IInput
{
    Type ValueType { get; }

    bool IsSet { get; }

    void SetOwn(object? value);

    void Connect(Node node, MethodInfo getter);
}

internal static class BoxedGetter
{
    public static Func<object?> Create(Node node, MethodInfo getter) =>
        !getter.ReturnType.IsValueType
            ? getter.CreateDelegate<Func<object?>>(node)
            : (Func<object?>)typeof(BoxedGetter).GetMethod(nameof(Box), BindingFlags.NonPublic | BindingFlags.Static)!
                .MakeGenericMethod(getter.ReturnType).Invoke(null, [node, getter])!;

    private static Func<object?> Box<TValue>(Node node, MethodInfo getter)
    {
        var read = getter.CreateDelegate<Func<TValue>>(node);
        return () => read();
    }
}
