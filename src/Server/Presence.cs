namespace Bramblemane.Server;

/// <summary>Notices when the last player is gone, so that a server started by a game ends by itself.</summary>
internal sealed class Presence(TimeSpan linger)
{
    private long _lastSeen = Environment.TickCount64;

    public void Notice() => Interlocked.Exchange(ref _lastSeen, Environment.TickCount64);

    /// <summary>Ends when nobody has asked anything for as long as the server may linger.</summary>
    public async Task WaitForLast(CancellationToken stopping)
    {
        if (linger <= TimeSpan.Zero)
        {
            await Task.Delay(Timeout.Infinite, stopping);
        }

        while (true)
        {
            var quiet = TimeSpan.FromMilliseconds(Environment.TickCount64 - Interlocked.Read(ref _lastSeen));
            if (quiet >= linger)
            {
                return;
            }

            await Task.Delay(linger - quiet, stopping);
        }
    }
}
