using System.Diagnostics;
using System.Net.NetworkInformation;

namespace Bramblemane.Game;

/// <summary>
/// Finds the server that all games of this machine share, and starts it when there is none. It is a process of its own,
/// so no game that ends or crashes takes it away from another.
/// </summary>
internal static class ServerLauncher
{
    public const string SharedUrl = "http://127.0.0.1:47315/";

    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan Between = TimeSpan.FromMilliseconds(50);
    private static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(2) };
    private static readonly Lock Turns = new();
    private static Task _launch = Task.CompletedTask;

    private static string ProgramFile => Path.Combine(
        AppContext.BaseDirectory, "server", OperatingSystem.IsWindows() ? "Bramblemane.Server.exe" : "Bramblemane.Server");

    /// <summary>Returns when the server answers; throws a <see cref="BackendError"/> when it cannot be made to.</summary>
    public static Task EnsureRunning(string contentFolder)
    {
        // Whoever asks while one is starting waits for that one.
        lock (Turns)
        {
            return _launch.IsCompleted ? _launch = Launch(contentFolder) : _launch;
        }
    }

    private static async Task Launch(string contentFolder)
    {
        if (IsPortOpen() && await Answers().ConfigureAwait(false))
        {
            return;
        }

        if (!File.Exists(ProgramFile))
        {
            throw new BackendError(ServiceErrorCode.ConnectionError, $"The game's server is missing: {ProgramFile}");
        }

        Start(contentFolder);
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < LongestStart;)
        {
            await Task.Delay(Between).ConfigureAwait(false);
            if (await Answers().ConfigureAwait(false))
            {
                return;
            }
        }

        throw new BackendError(ServiceErrorCode.ConnectionError, "The game's server does not start.");
    }

    private static void Start(string contentFolder)
    {
        // The server outlives this process, so it must hold none of its pipes.
        var start = new ProcessStartInfo(ProgramFile)
        {
            ArgumentList = { "--content", contentFolder, "--log" },
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
        };
        using var server = Process.Start(start);
        server?.StandardInput.Close();
    }

    /// <summary>A process's first request takes half a second, which the server can use to start.</summary>
    private static bool IsPortOpen()
    {
        var port = new Uri(SharedUrl).Port;
        return IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(listener => listener.Port == port);
    }

    private static async Task<bool> Answers()
    {
        try
        {
            return await Http.GetStringAsync(SharedUrl).ConfigureAwait(false) == WireFormat.Greeting;
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException)
        {
            return false;
        }
    }
}
