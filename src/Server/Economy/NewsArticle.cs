namespace Bramblemane.Server;

/// <summary>News come round again on their calendar, so that the board never goes stale.</summary>
internal sealed record NewsArticle(string Name, string Title, string Body, DateTime FirstDate, int EveryDays)
{
    public DateTime LastDateAt(DateTime now)
    {
        var period = TimeSpan.FromDays(EveryDays);
        return FirstDate + (period * Math.Floor((now - FirstDate) / period));
    }
}
