namespace Bramblemane.Engine;

/// <summary>
/// Static state belongs to one run of the game. Classes that have some register here how to clear it, and what must not
/// be left over when a run has closed down properly.
/// </summary>
public static class RunStatics
{
    private static readonly List<(Action Clear, Func<IEnumerable<string>>? Leftovers)> Registered = [];

    /// <summary>Call once per process, from a static constructor.</summary>
    public static void Register(Action clear, Func<IEnumerable<string>>? leftovers = null)
    {
        lock (Registered)
        {
            Registered.Add((clear, leftovers));
        }
    }

    /// <summary>Handlers, bindings and the like that outlived everything that could have removed them.</summary>
    public static IReadOnlyList<string> FindLeftovers() =>
        [.. Registered.Where(entry => entry.Leftovers is not null).SelectMany(entry => entry.Leftovers!())];

    internal static void Clear()
    {
        for (var index = Registered.Count - 1; index >= 0; index--)
        {
            Registered[index].Clear();
        }
    }
}
