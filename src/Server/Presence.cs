using Microsoft.AspNetCore.Connections;

namespace Bramblemane.Server;

/// <summary>Notices when the last player is gone, so that a server started by a game ends by itself.</summary>
internal sealed class Presence(TimeSpan linger)
{
    private long _lastSeen;
    private int _open;
    private int _connections;

    /// <summary>Whoever asks is alone: a game that plays always holds a connection, as it shows itself every few seconds.</summary>
    public bool IsOneGame => Volatile.Read(ref _connections) == 1;

    /// <summary>Counts every connection until it closes.</summary>
    public ConnectionDelegate Count(ConnectionDelegate serve) => async connection =>
    {
        Interlocked.Increment(ref _connections);
        try
        {
            await serve(connection);
        }
        finally
        {
            Interlocked.Decrement(ref _connections);
        }
    };

    /// <summary>Counts a request as being served until it is disposed of; for the rooms that is the whole connection.</summary>
    public IDisposable Stay()
    {
        Interlocked.Increment(ref _open);
        return new Visit(this);
    }

    /// <summary>Ends when no request has come for as long as the server may linger.</summary>
    public async Task WaitForLast(CancellationToken stopping)
    {
        if (linger <= TimeSpan.Zero)
        {
            await Task.Delay(Timeout.Infinite, stopping);
        }

        // Until now nobody could come.
        Interlocked.Exchange(ref _lastSeen, Environment.TickCount64);
        while (true)
        {
            var quiet = Volatile.Read(ref _open) > 0 ? TimeSpan.Zero : TimeSpan.FromMilliseconds(Environment.TickCount64 - Interlocked.Read(ref _lastSeen));
            if (quiet >= linger)
            {
                return;
            }

            await Task.Delay(linger - quiet, stopping);
        }
    }

    private sealed class Visit(Presence presence) : IDisposable
    {
        public void Dispose()
        {
            Interlocked.Exchange(ref presence._lastSeen, Environment.TickCount64);
            Interlocked.Decrement(ref presence._open);
        }
    }
}
