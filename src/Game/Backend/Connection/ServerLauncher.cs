using System.Diagnostics;
using System.Security.Cryptography;

namespace Bramblemane.Game;

/// <summary>
/// Starts the server that all games of this user share. It is a process of its own, so no game that ends or crashes
/// takes it away from another.
/// </summary>
public static class ServerLauncher
{
    private static readonly Lock Turns = new();
    private static Process? _started;

    public static string ProgramFile => Path.Combine(Folder, OperatingSystem.IsWindows() ? "Bramblemane.Server.exe" : "Bramblemane.Server");

    private static string Folder => Path.Combine(AppContext.BaseDirectory, "server");

    private static string ContentFolder => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>
    /// Follows from what the server runs and reads, so that a copy of the game has the same. Whoever lacks the server hears of it when it
    /// should start.
    /// </summary>
    private static string Build { get; } = !File.Exists(ProgramFile) ? "" : Convert.ToHexString(SHA256.HashData([
        .. Directory.GetFiles(Folder, "Bramblemane.*").Order()
            .Append(Path.Combine(ContentFolder, ContentPack.FileName))
            .SelectMany(file => SHA256.HashData(File.ReadAllBytes(file)))]));

    /// <summary>The first request of a process takes half a second, which a server that has to start can use. The login tells what fails.</summary>
    public static void WorkAhead() => Task.Run(async () =>
    {
        Start();
        using var client = NewClient();
        using var answer = await client.GetAsync("/").ConfigureAwait(false);
    });

    public static HttpClient NewClient() => OwnServer.Reach(OwnServer.Folder, Build, Start);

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

            LetRun();

            // The server outlives this process, so it must inherit none of its pipes.
            _started = Process.Start(new ProcessStartInfo(ProgramFile)
            {
                ArgumentList = { "--own", "--build", Build, "--content", ContentFolder },
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                CreateNoWindow = true,
            });
            _started?.StandardInput.Close();
        }
    }

    /// <summary>A copy that was zipped on Windows has lost that right, and its player gave it back to the game alone.</summary>
    private static void LetRun()
    {
        if (!OperatingSystem.IsWindows() && File.GetUnixFileMode(ProgramFile) is var mode && !mode.HasFlag(UnixFileMode.UserExecute))
        {
            File.SetUnixFileMode(ProgramFile, mode | UnixFileMode.UserExecute);
        }
    }
}
