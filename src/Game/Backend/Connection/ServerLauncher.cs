using System.Diagnostics;

namespace Bramblemane.Game;

/// <summary>
/// Finds the server that all games of this machine share, and starts it when there is none. It is a process of its own,
/// so no game that ends or crashes takes it away from another.
/// </summary>
internal sealed class ServerLauncher(HttpClient http, string contentFolder)
{
    public const string SharedUrl = "http://127.0.0.1:47315/";

    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan Between = TimeSpan.FromMilliseconds(50);

    private static string ProgramFile => Path.Combine(
        AppContext.BaseDirectory, "server", OperatingSystem.IsWindows() ? "Bramblemane.Server.exe" : "Bramblemane.Server");

    /// <summary>Returns when the server answers; throws a <see cref="BackendError"/> when it cannot be made to.</summary>
    public async Task EnsureRunning()
    {
        if (await Answers().ConfigureAwait(false))
        {
            return;
        }

        if (!File.Exists(ProgramFile))
        {
            throw new BackendError(ServiceErrorCode.ConnectionError, $"The game's server is missing: {ProgramFile}");
        }

        Start();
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

    private void Start()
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

    private async Task<bool> Answers()
    {
        try
        {
            return await http.GetStringAsync(SharedUrl).ConfigureAwait(false) == WireFormat.Greeting;
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException)
        {
            return false;
        }
    }
}
