using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>What lists and texts are asked for in many places.</summary>
public static partial class ExtensionsMethods
{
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
        list is { Count: > 0 } ? list[Random.Shared.Next(list.Count)] : default;

    public static T? GetRandomElement<T>(this IReadOnlyList<T>? list, params IEnumerable<T> excludedElements) =>
        (list ?? []).Where(element => !excludedElements.Contains(element)).ToArray().GetRandomElement();

    /// <summary>So many different elements in random order, or all of them in their own when there are fewer.</summary>
    public static List<T> GetRandomElements<T>(this IEnumerable<T> collection, int count)
    {
        var elements = collection.ToArray();
        if (elements.Length >= count)
        {
            Random.Shared.Shuffle(elements);
        }

        return [.. elements.Take(count)];
    }

    /// <summary>"SuperRare" as people read it: "Super Rare".</summary>
    public static string SplitCase(this string value) => Words().Replace(value, " $1").TrimStart(' ');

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
