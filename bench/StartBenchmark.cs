using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>
/// The program itself as a returning player starts it, with no server running yet: how long until its first picture, until
/// the menu, and from the click on Play until the area. Needs a display.
/// </summary>
public sealed class StartBenchmark : Benchmark
{
    private const int Starts = 3;
    private const string FirstPicture = "the first picture", Menu = "area Main Menu", Play = "tap MENU_PLAY", Area = "area Wetfoot Meadow";

    /// <summary>The last line keeps the game alive until it is ended together with the server that it has started.</summary>
    private static readonly string[] Script = [Menu, Play, Area, "wait 60"];

    /// <summary>The build notes where it has put the program.</summary>
    private static string Program => (string)AppContext.GetData("Bramblemane.Program")!;

    public override IEnumerable<Figure> Measure()
    {
        // Only there can a test give the user's own server another folder.
        if (!OperatingSystem.IsLinux() || !HasDisplay)
        {
            Console.WriteLine("  left out: there is no Linux display");
            yield break;
        }

        var home = Directory.CreateTempSubdirectory("bramblemane-").FullName;
        MakeReturningPlayer(Path.Combine(home, "Bramblemane"));
        File.WriteAllLines(Path.Combine(home, "script.txt"), Script);
        var starts = Enumerable.Range(0, Starts).Select(_ => Start(home)).ToArray();
        Directory.Delete(home, recursive: true);

        yield return new Figure("from the start to the first frame of the window", 1, MedianOf(times => times[FirstPicture]), "s");
        yield return new Figure("from the start to the menu of a player who owns everything", 3, MedianOf(times => times[Menu]), "s");
        yield return new Figure("from the click on Play to the area", 3, MedianOf(times => times[Area] - times[Play]), "s");

        double MedianOf(Func<Dictionary<string, double>, double> pick) => starts.Select(pick).Order().ElementAt(Starts / 2);
    }

    private static void MakeReturningPlayer(string folder)
    {
        GameRun.MakePlayer("Rich player", folder);
        using var run = GameRun.OfStart(new RunOptions { ProfileFolder = folder, SceneName = "Main Menu", TestStart = DateTime.UtcNow }).WaitForArea();
        run.StepUntil(() => SceneLoader.FindAll<NewsWindow>().Any(), what: "today's news");
        LegalAge.SetDateOfBirth(1990, 5, 17);
        Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("Has ridden out"), true);
    }

    /// <summary>The seconds from the start of the process until each line of the script was done.</summary>
    private static Dictionary<string, double> Start(string home)
    {
        var start = new ProcessStartInfo(Program, ["--play", Path.Combine(home, "script.txt"), home]) { RedirectStandardOutput = true };
        start.Environment["XDG_DATA_HOME"] = home;
        var (times, watch) = (new Dictionary<string, double>(), Stopwatch.StartNew());
        using var game = Process.Start(start)!;
        while (!times.ContainsKey(Area) && game.StandardOutput.ReadLine() is { } line)
        {
            times[line.Split(" s  ")[^1]] = watch.Elapsed.TotalSeconds;
        }

        game.Kill(entireProcessTree: true);
        game.WaitForExit();
        return times.ContainsKey(Area) ? times : throw new InvalidOperationException($"The game ended after: {string.Join(", ", times.Keys)}");
    }
}
