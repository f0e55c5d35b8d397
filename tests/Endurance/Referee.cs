/*
 * Tests that no kill loses or doubles what a player owns. Judge starts two servers and then
 * follows one player after another, each in a folder of its own, until the run is over or a
 * mistake is found. FollowPlayer starts the game on the same folder again and again: the game
 * checks its own save and reports in its first line of output, then plays while DisturbServer
 * kills and restarts servers, and at last is killed itself. Tally adds up the reports, and these
 * sums help decide when the run may end.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Bramblemane.Endurance;

/// <summary>Keeps a game and a server running, kills one or both at random moments, and stops at the first thing lost or doubled.</summary>
internal sealed class Referee(Role role, TimeSpan length, int seed)
{
    /// <summary>A run goes on until everything has been done once, but for no more starts than this. On a busy machine they only take longer.</summary>
    private const int MostStartsInOvertime = 60;

    private static readonly TimeSpan LongestStart = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Kills, pauses and the seeds of the games are drawn from here, so one more draw shifts what
    /// follows for the same seed.
    /// </summary>
    private readonly Random _random = new(seed);
    private readonly string _folder = Directory.CreateTempSubdirectory("bramblemane-endurance-").FullName;
    /// <summary>
    /// Place 0 is the main server and place 1 the one for friends, here and in _servers. A
    /// restarted server gets its old port, as the running game knows no other.
    /// </summary>
    private readonly int[] _ports = [FindPort(), FindPort()];
    private readonly Stopwatch _watch = new();
    private readonly OrderedDictionary<string, int> _done = [];

    /// <summary>The one that keeps what the player owns, and one where friends meet.</summary>
    private Process[] _servers = [];
    private int _starts;
    private int _startsInOvertime;
    private int _serverKills;

    public static long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>
    /// Before the first report there is no zero to find, hence the count.
    /// </summary>
    private bool HasDoneEverything => _done.Count > 0 && !_done.ContainsValue(0);

    private bool IsOvertime => _watch.Elapsed > length;

    private bool IsOver => IsOvertime && (HasDoneEverything || _startsInOvertime >= MostStartsInOvertime);

    public bool Judge()
    {
        _watch.Start();
        _servers = Array.ConvertAll(_ports, Serve);
        string? mistake = null;
        for (var life = 1; mistake is null && !IsOver; life++)
        {
            mistake = FollowPlayer(Directory.CreateDirectory(Path.Combine(_folder, $"player {life}")).FullName);
        }

        Array.ForEach(_servers, Kill);
        var deeds = string.Join(", ", _done.Select(deed => $"{deed.Value} {deed.Key}"));
        var summary = $"{role.Name}: {_starts} starts, {_serverKills} deaths of the server, {deeds}.";
        mistake ??= HasDoneEverything ? null : "Not everything was done.";
        Console.WriteLine(mistake is null ? summary : $"{summary}\nAfter {_watch.Elapsed:hh\\:mm\\:ss}: {mistake}\nThe evidence is in {_folder}");
        if (mistake is null)
        {
            Directory.Delete(_folder, recursive: true);
        }

        return mistake is null;
    }

    private static Process Start(params object[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        foreach (var argument in arguments)
        {
            // The player's folder has a space in its name; ArgumentList passes it on as one
            // argument.
            start.ArgumentList.Add(Convert.ToString(argument, CultureInfo.InvariantCulture)!);
        }

        return Process.Start(start)!;
    }

    /// <summary>
    /// Waiting for the exit matters: the next start needs the same port and files.
    /// </summary>
    private static void Kill(Process process)
    {
        process.Kill();
        process.WaitForExit();
    }

    /// <summary>
    /// Port 0 lets the system choose a free one, which is released again on return for the server
    /// to take.
    /// </summary>
    private static int FindPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>Answers what went wrong, if anything did. The last start is only there to be checked.</summary>
    private string? FollowPlayer(string folder)
    {
        var killedAt = 0L;
        var before = new Dictionary<string, int>();
        for (var start = 1; ; start++)
        {
            // A game that is killed while it starts has shown nothing new.
            if (start > 1 && _random.Next(6) == 0)
            {
                using var starting = StartGame(folder, killedAt);
                Thread.Sleep(_random.Next(500, 3000));
                Kill(starting);
            }

            using var game = StartGame(folder, killedAt);
            // The first line is either the report after Player.Checked or a mistake. When the wait
            // runs out, the kill below closes the output, and Result is then null if nothing was
            // written.
            var checking = game.StandardOutput.ReadLineAsync();
            if (!checking.Wait(LongestStart) || checking.Result?.StartsWith(Player.Checked, StringComparison.Ordinal) != true)
            {
                Kill(game);
                return checking.Result is null ? "The game does not come up." : checking.Result + game.StandardOutput.ReadToEnd();
            }

            Tally(checking.Result[Player.Checked.Length..], before);
            // Decided after Tally, whose sums IsOver needs. On the last start DisturbServer is not
            // called and isPlaying counts as true.
            var isLast = IsOver || start == role.MostStarts;
            var isPlaying = isLast || DisturbServer(game, folder, _random.NextDouble() * role.MostSecondsOfPlay);
            // Asked first, since DisturbServer answers false for a game that has exited as well as
            // for one that stalls.
            if (game.HasExited)
            {
                return $"The game ended by itself. {game.StandardOutput.ReadToEnd()}";
            }

            if (!isPlaying)
            {
                Kill(game);
                return "The game stands still.";
            }

            // Taken while the game still runs, so that the next start does not count time after
            // its death as time in which a change was shown.
            killedAt = Now;
            Kill(game);
            if (isLast)
            {
                return null;
            }
        }
    }

    private Process StartGame(string folder, long killedAt)
    {
        _starts++;
        _startsInOvertime += IsOvertime ? 1 : 0;
        return Start("--play", role.Name, _ports[0], _ports[1], folder, killedAt, _random.Next());
    }

    private Process Serve(int port) => Start("--serve", port, FolderAt(port), role.ServerHaste, port == _ports[1]);

    private string FolderAt(int port) => Path.Combine(_folder, $"at {port}");

    /// <summary>What a player had at the first start was not done.</summary>
    private void Tally(string found, Dictionary<string, int> before)
    {
        foreach (var words in found.Split(',', StringSplitOptions.TrimEntries).Select(part => part.Split(' ', 2)))
        {
            var (count, deed) = (int.Parse(words[0], CultureInfo.InvariantCulture), words[1]);
            // With 3 cats at the first start and 5 at the second, this adds 0 and then 2. A count
            // that falls is subtracted.
            _done[deed] = _done.GetValueOrDefault(deed) + count - before.GetValueOrDefault(deed, count);
            before[deed] = count;
        }
    }

    /// <summary>Answers false when the game no longer gets on.</summary>
    private bool DisturbServer(Process game, string folder, double secondsOfPlay)
    {
        for (var end = Player.SecondsPlayed(folder) + secondsOfPlay; Player.SecondsPlayed(folder) < end;)
        {
            if (!Follow(game, folder, _random.Next(20, 1500) / 1000d))
            {
                return false;
            }

            if (_random.Next(role.PausesForOneServerKill) == 0)
            {
                var place = _random.Next(_servers.Length);
                Kill(_servers[place]);
                _servers[place].Dispose();
                _serverKills++;
                if (_random.Next(2) == 0)
                {
                    // What the server has answered must not depend on the file beside its accounts.
                    File.Delete(Path.Combine(FolderAt(_ports[place]), "server", "accounts.db-wal"));
                }

                Thread.Sleep(_random.Next(0, 2000));
                _servers[place] = Serve(_ports[place]);
            }
        }

        return true;
    }

    /// <summary>
    /// False means that the game exited or took more than two minutes to play this stretch of less
    /// than 1.5 seconds.
    /// </summary>
    private static bool Follow(Process game, string folder, double secondsOfPlay)
    {
        var end = Player.SecondsPlayed(folder) + secondsOfPlay;
        for (var waited = Stopwatch.StartNew(); Player.SecondsPlayed(folder) < end; Thread.Sleep(10))
        {
            if (game.HasExited || waited.Elapsed > LongestStart)
            {
                return false;
            }
        }

        return true;
    }
}
