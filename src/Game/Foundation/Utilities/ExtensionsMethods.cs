using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>What lists and texts are asked for in many places.</summary>
public static partial class ExtensionsMethods
{
    public static bool IsEmpty<T>(this IReadOnlyCollection<T> collection) => collection.Count == 0;

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IReadOnlyCollection<T>? collection) => collection is not { Count: > 0 };

    /// <summary>False for a missing key; a value of another class is a mistake and throws.</summary>
    public static bool TryGetValueAs<K, V, T>(this IReadOnlyDictionary<K, V> dictionary, K key, out T? valueAs)
        where T : V
    {
        var isFound = dictionary.TryGetValue(key, out var value);
        valueAs = isFound ? (T?)value : default;
        return isFound;
    }

    /// <summary>True when <paramref name="item"/> was not there yet.</summary>
    public static bool AddUnique<T>(this ICollection<T> collection, T item)
    {
        if (collection.Contains(item))
        {
            return false;
        }

        collection.Add(item);
        return true;
    }

    /// <summary>Any element with equal chances, or none when there is none.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyList<T>? list) =>
        list is { Count: > 0 } ? list[Chance.Source.Next(list.Count)] : default;

    public static T? GetRandomElement<T>(this IReadOnlyList<T>? list, params IEnumerable<T> excludedElements) =>
        (list ?? []).Where(element => !excludedElements.Contains(element)).ToArray().GetRandomElement();

    /// <summary>So many different elements in random order, or all of them in their own when there are fewer.</summary>
    public static List<T> GetRandomElements<T>(this IEnumerable<T> collection, int count)
    {
        var elements = collection.ToList();
        if (elements.Count >= count)
        {
            elements.Shuffle();
        }

        return [.. elements.Take(count)];
    }

    /// <summary>So many of those not excluded in random order, or all of them in their own when there are no more.</summary>
    public static List<T> GetRandomElements<T>(this IEnumerable<T> collection, IEnumerable<T> excludedElements, int count)
    {
        var elements = collection.Where(element => !excludedElements.Contains(element)).ToList();
        return elements.Count > count ? elements.GetRandomElements(count) : elements;
    }

    /// <summary>Changes the list itself.</summary>
    public static void Shuffle<T>(this List<T> list) => Chance.Source.Shuffle(CollectionsMarshal.AsSpan(list));

    /// <summary>"SuperRare" as people read it: "Super Rare".</summary>
    public static string SplitCase(this string value) => Words().Replace(value, " $1").TrimStart(' ');

    public static void DestroyChildren(this Transform parent)
    {
        foreach (var child in parent.Children.ToArray())
        {
            child.SceneObject.Destroy();
        }
    }

    /// <summary>For what must wait until the layout of a new window is known.</summary>
    public static void WaitOneFrameThen(this Component component, Action? action)
    {
        component.StartRoutine(CoWait());

        IEnumerator<Wait?> CoWait()
        {
            yield return null;
            action?.Invoke();
        }
    }

    [GeneratedRegex("([A-Z][a-z]+|[A-Z]+[A-Z]|[A-Z]|[^A-Za-z]+[^A-Za-z])", RegexOptions.RightToLeft)]
    private static partial Regex Words();
}
