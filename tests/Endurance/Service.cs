/*
 * Runs one game server until it ends or its process is killed. The server's clock starts at the
 * real time and goes haste times as fast: at 50,000, one second counts for almost 14 hours.
 */
using Bramblemane.Server;

namespace Bramblemane.Endurance;

/// <summary>The server as a process that can be killed.</summary>
internal static class Service
{
    public static async Task<int> Run(int port, string folder, int haste, bool isForFriends)
    {
        var start = DateTime.UtcNow;
        await using var server = await GameServer.StartAsync(new ServerOptions
        {
            Port = port,
            IsForFriends = isForFriends,
            DataFolder = Path.Combine(folder, "server"),
            UtcNow = () => start + ((DateTime.UtcNow - start) * haste),
        });
        await server.Ended;
        return 0;
    }
}
