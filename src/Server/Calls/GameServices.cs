namespace Bramblemane.Server;

/// <summary>What every operation may use.</summary>
internal sealed class GameServices(Database database, ServerClock clock, string contentFolder)
{
    private static readonly TimeSpan StoresTimeEvery = TimeSpan.FromSeconds(10);

    private readonly Lazy<CatalogSource> _content = new(() => new CatalogSource(contentFolder));
    private DateTime _storedTime;

    public Database Database => database;

    public AccountStore Accounts { get; } = new(database);

    public ServerClock Clock => clock;

    /// <summary>Read when the first player logs in.</summary>
    public CatalogSource Content => _content.Value;

    public string DownloadFolder { get; } = Path.Combine(contentFolder, "downloads");

    public Catalog Catalog => Content.At(Clock.UtcNow);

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
        if (now - _storedTime >= StoresTimeEvery)
        {
            Database.Execute("UPDATE clock SET last = $1", now.Ticks);
            _storedTime = now;
        }
    }

    /// <summary>Keeps a text from a player for whoever looks after the game.</summary>
    public void Report(Account account, string kind, string content) => Database.Execute(
        "INSERT INTO reports (account, time, kind, content) VALUES ($1, $2, $3, $4)",
        account.Id, Clock.UtcNow.Ticks, kind, content);
}
