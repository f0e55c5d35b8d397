namespace Bramblemane.Server;

/// <summary>What every operation may use.</summary>
internal sealed class GameServices(Database database, ServerClock clock, string contentFolder, Task<CatalogSource> content)
{
    private const int MostReports = 200;
    private const int MostReportLength = 32_000;
    private static readonly TimeSpan StoresTimeEvery = TimeSpan.FromSeconds(10);

    private DateTime _storedTime;
    private TimeSpan _storedLead;

    public Database Database => database;

    public AccountStore Accounts { get; } = new(database);

    public ServerClock Clock => clock;

    /// <summary>Waits until it is read.</summary>
    public CatalogSource Content => content.GetAwaiter().GetResult();

    public string DownloadFolder { get; } = Path.Combine(contentFolder, "downloads");

    public Catalog Catalog => Content.At(Clock.UtcNow);

    /// <summary>Seasons, happenings and boosts turn at the player's own midnight, as in the game.</summary>
    public IReadOnlyDictionary<string, string> TitleDataOf(Account account) => Content.At(Clock.UtcNow + account.UtcOffset).TitleData;

    /// <summary>Whether players can download that file; no path leads out of the folder.</summary>
    public bool HasDownload(string path)
    {
        var file = Path.GetFullPath(Path.Combine(DownloadFolder, path));
        return file.StartsWith(DownloadFolder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(file);
    }

    /// <summary>Remembers how late it is, for the next start; not at every call, as each would wait for the disk.</summary>
    public void StoreTime()
    {
        var now = Clock.UtcNow;
        if (now - _storedTime >= StoresTimeEvery || Clock.Lead != _storedLead)
        {
            Database.Execute("UPDATE clock SET last = $1, lead = $2", now.Ticks, Clock.Lead.Ticks);
            (_storedTime, _storedLead) = (now, Clock.Lead);
        }
    }

    /// <summary>Keeps a text from a player for the people who run the server; the oldest of its kind makes room.</summary>
    public void Report(Account account, string kind, string content)
    {
        Database.Execute(
            "INSERT INTO reports (account, time, kind, content) VALUES ($1, $2, $3, $4)",
            account.Id, Clock.UtcNow.Ticks, kind, content[..Math.Min(content.Length, MostReportLength)]);
        Database.Execute(
            "DELETE FROM reports WHERE kind = $1 AND id NOT IN (SELECT id FROM reports WHERE kind = $1 ORDER BY id DESC LIMIT $2)", kind, MostReports);
    }
}
