using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Bramblemane.Endurance;

/// <summary>Keeps a game and a server running, kills one or both at random moments, and stops at the first thing lost or doubled.</summary>
internal sealed class Referee(TimeSpan length, int seed)
{
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(60);

    private readonly Random _random = new(seed);
    private readonly string _folder = Directory.CreateTempSubdirectory("bramblemane-endurance-").FullName;
    private readonly int _port = FindPort();

    public int Judge()
    {
        Console.WriteLine($"Playing {length.TotalMinutes:0.#} minutes with --seed {seed}");
        var watch = Stopwatch.StartNew();
        var (starts, serverKills, changes, killedAt) = (0, 0, "0", 0L);
        var server = Start("--serve", _port, _folder);
        while (watch.Elapsed < length)
        {
            var game = Start("--play", _port, _folder, killedAt, _random.Next());
            starts++;
            var checking = game.StandardOutput.ReadLineAsync();
            if (!checking.Wait(LongestStart) || checking.Result?.StartsWith(Player.Checked, StringComparison.Ordinal) != true)
            {
                Console.WriteLine($"Start {starts} after {watch.Elapsed:mm\\:ss}: {(checking.IsCompleted ? checking.Result + game.StandardOutput.ReadToEnd() : "the game does not come up")}");
                Console.WriteLine($"The evidence is in {_folder}");
                Kill(game);
                Kill(server);
                return 1;
            }

            changes = checking.Result[Player.Checked.Length..].Trim();
            var end = watch.Elapsed + TimeSpan.FromSeconds(_random.NextDouble() * 6);
            while (watch.Elapsed < end)
            {
                Thread.Sleep(_random.Next(20, 1500));
                if (_random.Next(4) == 0)
                {
                    Kill(server);
                    serverKills++;
                    Thread.Sleep(_random.Next(0, 2000));
                    server = Start("--serve", _port, _folder);
                }
            }

            killedAt = Ledger.Now;
            Kill(game);
        }

        Kill(server);
        Directory.Delete(_folder, recursive: true);
        Console.WriteLine($"{starts} starts of the game, {serverKills} deaths of the server, {changes}: nothing was lost and nothing came twice.");
        return 0;
    }

    private static Process Start(params object[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        foreach (var argument in arguments)
        {
            start.ArgumentList.Add(Convert.ToString(argument, CultureInfo.InvariantCulture)!);
        }

        return Process.Start(start)!;
    }

    private static void Kill(Process process)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    private static int FindPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
