namespace Bramblemane.Game;

/// <summary>Weeks follow the month: they end with its 7th, 14th, 21st and 28th day.</summary>
public static class GameWeek
{
    private const int Days = 7;
    private const int LastWeekStart = 29;

    /// <summary>The midnight that ends the week of <paramref name="moment"/>.</summary>
    public static DateTime EndAfter(DateTime moment)
    {
        var month = moment.Date.AddDays(1 - moment.Day);
        return moment.Day < LastWeekStart
            ? month.AddDays((moment.Day + Days - 1) / Days * Days)
            : month.AddMonths(1).AddDays(Days);
    }

    /// <summary>Whether a week has ended since <paramref name="last"/>.</summary>
    public static bool HasTurned(DateTime last, DateTime now) => EndAfter(last) <= now;
}
