using System.Collections;

namespace Bramblemane.Game;

/// <summary>Two saved lists whose entries belong together.</summary>
internal static class ParallelLists
{
    /// <summary>Cuts both to the length of the shorter; true when there was something to cut.</summary>
    public static bool Match(IList first, IList second)
    {
        if (first.Count == second.Count)
        {
            return false;
        }

        var length = Math.Min(first.Count, second.Count);
        foreach (var list in new[] { first, second })
        {
            while (list.Count > length)
            {
                list.RemoveAt(list.Count - 1);
            }
        }

        return true;
    }
}
