namespace Bramblemane.Game;

/// <summary>The draws that all tables share: which row holds, how many come, and which area gets each of them.</summary>
public static class SpawnRules
{
    private const int UnreachableLevel = 9999;

    /// <summary>What names both halves of the day, or neither, spawns at any time.</summary>
    public static bool IsAbout(bool day, bool night, bool isDayTime) => day == isDayTime || night != isDayTime;

    /// <summary>The row of the lowest level that is reached, of equal ones the first; null when none is.</summary>
    public static T? GetCorrectSpawnPerHarmonyLevel<T>(IEnumerable<T> rows, Func<T, int> levelOf, int level)
        where T : class => rows.Where(row => levelOf(row) <= level && levelOf(row) < UnreachableLevel).MinBy(levelOf);

    /// <summary>A maximum below 1 is the chance that there is a single one.</summary>
    public static int RandomSpawnCount(Vector2 minMax)
    {
        var (least, most) = (minMax.X, minMax.Y);
        if (most < 1)
        {
            return Chance.Source.NextSingle() < most ? 1 : 0;
        }

        if (!float.IsInteger(most))
        {
            var drawn = float.Lerp(least, most, Chance.Source.NextSingle());
            return (int)(drawn > MathF.Floor(most) ? MathF.Ceiling(most) : drawn);
        }

        return float.IsInteger(least)
            ? Chance.Source.Next((int)Math.Min(least, most), (int)most + 1)
            : (int)float.Lerp(least, most + 0.99f, Chance.Source.NextSingle());
    }

    /// <summary>Each one goes to an area drawn in proportion to its spawn points.</summary>
    public static int[] GetSpawnCountPerArea(IReadOnlyList<SpawnArea> availableSpawnAreas, int randomSpawnCount)
    {
        var counts = new int[availableSpawnAreas.Count];
        int[] points = [.. availableSpawnAreas.Select(area => area.SpawnPoints)];
        for (var dealt = 0; dealt < randomSpawnCount; dealt++)
        {
            counts[DrawIndex(points)]++;
        }

        return counts;
    }

    /// <summary>An index in exact proportion to the weights; the first when nothing has any.</summary>
    public static int DrawIndex(IReadOnlyList<int> weights)
    {
        var left = Chance.Source.Next(weights.Sum());
        for (var index = 0; index < weights.Count; index++)
        {
            left -= weights[index];
            if (left < 0)
            {
                return index;
            }
        }

        return 0;
    }

    /// <summary>Every index below <paramref name="count"/> once, going round from one drawn by chance.</summary>
    public static IEnumerable<int> RoundFromAnywhere(int count)
    {
        var start = Chance.Source.Next(count);
        return Enumerable.Range(start, count).Select(index => index % count);
    }
}
