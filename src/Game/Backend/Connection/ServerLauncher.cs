using System.Diagnostics;
using System.Globalization;
using System.Net.NetworkInformation;

namespace Bramblemane.Game;

/// <summary>
/// Finds the server that all games of this user share, and starts it when there is none. It is a process of its own,
/// so no game that ends or crashes takes it away from another.
/// </summary>
internal static class ServerLauncher
{
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan Between = TimeSpan.FromMilliseconds(50);
    private static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(2) };
    private static readonly Lock Turns = new();
    private static Task<Uri>? _search;

    private enum Owner
    {
        Nobody,
        User,
        SomebodyElse,
    }

    private static string ProgramFile => Path.Combine(
        AppContext.BaseDirectory, "server", OperatingSystem.IsWindows() ? "Bramblemane.Server.exe" : "Bramblemane.Server");

    /// <summary>Returns when the server answers; throws a <see cref="BackendError"/> when it cannot be made to.</summary>
    public static Task<Uri> Find(string contentFolder)
    {
        // Callers that ask while a server is starting wait for that one.
        lock (Turns)
        {
            return _search is { IsCompleted: false } ? _search : _search = Search(contentFolder);
        }
    }

    private static async Task<Uri> Search(string contentFolder)
    {
        // The first request of a process takes half a second. To give that time to the server that may have to start,
        // only ports that something listens on are asked.
        var listening = IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(listener => listener.Port).ToHashSet();
        var ports = Enumerable.Range(OwnServer.FirstPort, OwnServer.MostPorts).ToArray();
        foreach (var port in ports.Where(listening.Contains))
        {
            if (await OwnerOf(port).ConfigureAwait(false) == Owner.User)
            {
                return AddressOf(port);
            }
        }

        if (!File.Exists(ProgramFile))
        {
            throw new BackendError(ServiceErrorCode.ConnectionError, $"The game's server is missing: {ProgramFile}");
        }

        // The first port is left to a server that friends meet on.
        foreach (var port in ports.Skip(1).Where(port => !listening.Contains(port)))
        {
            Start(contentFolder, port);
            var owner = Owner.Nobody;
            for (var waited = Stopwatch.StartNew(); owner == Owner.Nobody && waited.Elapsed < LongestStart;)
            {
                await Task.Delay(Between).ConfigureAwait(false);
                owner = await OwnerOf(port).ConfigureAwait(false);
            }

            if (owner == Owner.User)
            {
                return AddressOf(port);
            }

            if (owner == Owner.Nobody)
            {
                break;
            }
        }

        throw new BackendError(ServiceErrorCode.ConnectionError, "The game's server does not start.");
    }

    private static Uri AddressOf(int port) => new($"http://127.0.0.1:{port}/");

    private static void Start(string contentFolder, int port)
    {
        // The server outlives this process, so it must inherit none of its pipes.
        var start = new ProcessStartInfo(ProgramFile)
        {
            ArgumentList = { "--port", port.ToString(CultureInfo.InvariantCulture), "--content", contentFolder, "--log" },
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
        };
        using var server = Process.Start(start);
        server?.StandardInput.Close();
    }

    private static async Task<Owner> OwnerOf(int port)
    {
        var question = ServerConnection.NewNumber();
        try
        {
            var proof = await Http.GetStringAsync(new Uri(AddressOf(port), $"{OwnServer.ProofPath}/{question}")).ConfigureAwait(false);
            return proof == OwnServer.Prove(OwnServer.Folder, question) ? Owner.User : Owner.SomebodyElse;
        }
        catch (HttpRequestException exception)
        {
            return exception.StatusCode is null ? Owner.Nobody : Owner.SomebodyElse;
        }
        catch (TaskCanceledException)
        {
            return Owner.Nobody;
        }
    }
}
