using System.Diagnostics;

namespace Bramblemane.Game;

/// <summary>
/// Starts the server that all games of this user share. It is a process of its own, so no game that ends or crashes
/// takes it away from another.
/// </summary>
public static class ServerLauncher
{
    private static readonly Lock Turns = new();
    private static Process? _started;

    public static string ProgramFile => Path.Combine(
        AppContext.BaseDirectory, "server", OperatingSystem.IsWindows() ? "Bramblemane.Server.exe" : "Bramblemane.Server");

    /// <summary>The first request of a process takes half a second, which a server that has to start can use. The login tells what fails.</summary>
    public static void WorkAhead() => Task.Run(() =>
    {
        Start();
        return NewClient().GetAsync("/");
    });

    public static HttpClient NewClient() => OwnServer.Reach(OwnServer.Folder, Start);

    /// <summary>A server that finds another in its place ends at once. If that one was about to end too, the next is needed.</summary>
    private static void Start()
    {
        lock (Turns)
        {
            if (_started is { HasExited: false })
            {
                return;
            }

            var hasFailed = _started?.ExitCode == OwnServer.CannotServe;
            _started?.Dispose();
            _started = null;
            if (hasFailed)
            {
                throw new IOException("The game's server does not start.");
            }

            // The server outlives this process, so it must inherit none of its pipes.
            _started = Process.Start(new ProcessStartInfo(ProgramFile)
            {
                ArgumentList = { "--own", "--content", Path.Combine(AppContext.BaseDirectory, "content") },
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                CreateNoWindow = true,
            });
            _started?.StandardInput.Close();
        }
    }
}
