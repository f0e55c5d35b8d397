namespace Bramblemane.Game;

/// <summary>Picks by chance, each item as often as its weight says.</summary>
public static class Weighter
{
    /// <summary>Null when no item has any weight.</summary>
    public static T? Weigh<T>(IReadOnlyList<T> items, Func<T, int> getWeight)
        where T : class => Weigh([.. items.Select(getWeight)]) is var index and >= 0 ? items[index] : null;

    /// <summary>The index of the chosen weight, or -1.</summary>
    public static int Weigh(params int[] weights)
    {
        var total = weights.Sum();
        if (total == 0)
        {
            Log.E("Max points in the list is zero.");
        }

        if (total <= 0)
        {
            return -1;
        }

        // The draw includes the total, which favours the first item by one point.
        return Pick(weights, Chance.Source.Next(total + 1));
    }

    /// <summary>The index that <paramref name="draw"/>, a number from 0 up to the sum of all weights, falls to.</summary>
    public static int Pick(ReadOnlySpan<int> weights, int draw)
    {
        for (var index = 0; index < weights.Length; index++)
        {
            if (weights[index] != 0 && weights[index] >= draw)
            {
                return index;
            }

            draw -= weights[index];
        }

        return -1;
    }
}
