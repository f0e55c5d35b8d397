using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Bramblemane.Game;

/// <summary>
/// Copies what is saved of a model, so that another thread can write it while play goes on. This is all that a save costs
/// the game's thread: it uses the objects of the last copy again, and code that is compiled once for each class.
/// </summary>
internal static class ModelCopy
{
    /// <summary>The first saves of a run must not be the slow ones.</summary>
    private const MethodImplOptions Fast = MethodImplOptions.AggressiveOptimization;

    private static readonly ConcurrentDictionary<Type, Delegate?> Known = new();

    /// <summary>Answers the copy, which is <paramref name="earlier"/> wherever that can be used again.</summary>
    public delegate T? Copier<T>(T? original, T? earlier);

    /// <summary>Takes milliseconds for each class it meets; no class may contain itself.</summary>
    public static Copier<object> For(Type model) => (Copier<object>)Make(nameof(ForAnyClass), model);

    /// <summary>Null for numbers, texts and the like, which need no copy of their own.</summary>
    private static Delegate? Find(Type type) => Known.GetOrAdd(type, static type =>
    {
        if (type == typeof(string) || (type.IsValueType && ContentMember.Of(type).All(member => Find(member.Type) is null)))
        {
            return null;
        }

        if (type.IsSZArray)
        {
            return Make(nameof(ForArray), type.GetElementType()!);
        }

        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            return Make(nameof(ForList), type.GetGenericArguments());
        }

        if (SerializableDictionaryConverter.StoredTypesOf(type) is { } pair)
        {
            return Make(nameof(ForDictionary), [type, .. pair]);
        }

        return type.IsValueType || type.IsAssignableTo(typeof(System.Collections.IEnumerable))
            ? throw new NotSupportedException($"A saved model holds classes, lists, arrays and serializable dictionaries, not {type}.")
            : Make(nameof(ForClass), type);
    });

    private static Delegate Make(string method, params Type[] types) => (Delegate)typeof(ModelCopy)
        .GetMethod(method, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(types).Invoke(null, null)!;

    private static Copier<object> ForAnyClass<T>()
        where T : class
    {
        var copy = (Copier<T>)Find(typeof(T))!;
        return (original, earlier) => copy((T?)original, (T?)earlier);
    }

    private static Copier<T> ForClass<T>()
        where T : class
    {
        if (Array.Find(typeof(T).GetProperties(), property => property.CanWrite && !property.IsDefined(typeof(AuthoredAttribute))) is { } unsaved)
        {
            throw new NotSupportedException($"{typeof(T).Name}.{unsaved.Name} would not be saved: make it a public field.");
        }

        var (from, to) = (Expression.Parameter(typeof(T)), Expression.Parameter(typeof(T)));
        var assignments = ContentMember.Of(typeof(T)).Select(member =>
        {
            var (original, copy) = (Expression.MakeMemberAccess(from, member.Info), Expression.MakeMemberAccess(to, member.Info));
            return Expression.Assign(copy, Find(member.Type) is { } inner ? Expression.Invoke(Expression.Constant(inner), original, copy) : original);
        });
        var copyMembers = Expression.Lambda<Action<T, T>>(Expression.Block(typeof(void), assignments), from, to).Compile();
        return [MethodImpl(Fast)] (original, earlier) =>
        {
            if (original is null)
            {
                return null;
            }

            // A constructor might hand out defaults that others share, and the copy would write into them.
            earlier ??= (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
            copyMembers(original, earlier);
            return earlier;
        };
    }

    private static Copier<T[]> ForArray<T>()
    {
        var copyEntry = (Copier<T>?)Find(typeof(T));
        return [MethodImpl(Fast)] (original, earlier) =>
        {
            if (original is null)
            {
                return null;
            }

            Array.Resize(ref earlier, original.Length);
            CopyEntries(original, earlier, copyEntry);
            return earlier;
        };
    }

    private static Copier<List<T>> ForList<T>()
    {
        var copyEntry = (Copier<T>?)Find(typeof(T));
        return [MethodImpl(Fast)] (original, earlier) =>
        {
            if (original is null)
            {
                return null;
            }

            earlier ??= [];
            CollectionsMarshal.SetCount(earlier, original.Count);
            CopyEntries(CollectionsMarshal.AsSpan(original), CollectionsMarshal.AsSpan(earlier), copyEntry);
            return earlier;
        };
    }

    private static Copier<TDictionary> ForDictionary<TDictionary, K, V>()
        where TDictionary : SerializableDictionary<K, V>, new()
        where K : notnull
    {
        var copyValue = (Copier<V>?)Find(typeof(V));
        return [MethodImpl(Fast)] (original, earlier) =>
        {
            if (original is null)
            {
                return null;
            }

            // The order of the keys is saved too, so a dictionary with other keys than last time is made anew.
            if (earlier is null || !TryCopyValues(original, earlier, copyValue))
            {
                earlier = new TDictionary();
                earlier.EnsureCapacity(original.Count);
                foreach (var (key, value) in original)
                {
                    earlier.Add(key, copyValue is null ? value : copyValue(value, default)!);
                }
            }

            return earlier;
        };
    }

    [MethodImpl(Fast)]
    private static bool TryCopyValues<K, V>(Dictionary<K, V> original, Dictionary<K, V> earlier, Copier<V>? copyValue)
        where K : notnull
    {
        var known = earlier.GetEnumerator();
        foreach (var (key, value) in original)
        {
            if (!known.MoveNext() || !EqualityComparer<K>.Default.Equals(key, known.Current.Key))
            {
                return false;
            }

            var copy = copyValue is null ? value : copyValue(value, known.Current.Value)!;
            if (!EqualityComparer<V>.Default.Equals(copy, known.Current.Value))
            {
                earlier[key] = copy;
            }
        }

        return original.Count == earlier.Count;
    }

    [MethodImpl(Fast)]
    private static void CopyEntries<T>(ReadOnlySpan<T> original, Span<T> earlier, Copier<T>? copyEntry)
    {
        if (copyEntry is null)
        {
            original.CopyTo(earlier);
            return;
        }

        for (var index = 0; index < original.Length; index++)
        {
            earlier[index] = copyEntry(original[index], earlier[index])!;
        }
    }
}
