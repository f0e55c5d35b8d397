namespace Bramblemane.Game;

/// <summary>Reads friendship points against the points that levels take.</summary>
internal static class FriendshipLevels
{
    /// <summary>The level reached, and the part of the way to the next one; 1 at the highest.</summary>
    public static (int Level, float Percent) At(int points, IReadOnlyList<int> requirements)
    {
        var level = 0;
        while (level < requirements.Count && points >= requirements[level])
        {
            level++;
        }

        if (level == requirements.Count)
        {
            return (level, 1);
        }

        var reached = level == 0 ? 0 : requirements[level - 1];
        return (level, (points - reached) / (float)(requirements[level] - reached));
    }
}
