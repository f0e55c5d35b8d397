using System.Diagnostics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// One run of a game, from its first step to the last. A process can hold one at a time; when it is disposed,
/// nothing of the run is left.
/// </summary>
public sealed class GameHost : IDisposable
{
    /// <summary>After a slow frame so many steps are made up for; the rest of the time is dropped.</summary>
    private const int MostStepsPerFrame = 4;

    private static GameHost? _current;

    private readonly IGame _game;
    private readonly RunLog _log;
    private bool _hasEnded;

    private GameHost(IGame game, RunOptions options)
    {
        _game = game;
        Options = options;
        _log = new RunLog(Profile.Folder);
    }

    public static RunOptions CurrentOptions => _current?.Options ?? new RunOptions();

    public RunOptions Options { get; }

    public IReadOnlyList<LogLine> Errors => _log.Errors;

    private static int? ExitCode { get; set; }

    /// <summary>Ends the run after the current step.</summary>
    public static void Quit(int exitCode = 0) => ExitCode ??= exitCode;

    /// <summary>Null when another game already plays this profile, or <see cref="Profile.CanWrite"/> is false for it.</summary>
    public static GameHost? Start(IGame game, RunOptions options)
    {
        if (_current is not null)
        {
            throw new InvalidOperationException("A process runs one game at a time.");
        }

        if (!Profile.TryOpen(options.ProfileFolder))
        {
            return null;
        }

        // Opening a window, loading the classes and reading the content take equally long: all happen at once.
        List<ContentProblem> problems = [];
        Task.Run(() => Guard.Run(game, () => game.WorkAhead(options)));
        var types = Task.Run(() => ContentTypes.AddFrom(game.GetType().Assembly));
        var entries = Task.Run(() => ContentEntries.Load(options.ContentFolder, problems));
        types.ContinueWith(_ => WarmUp.LearnAssetClasses(game.GetType().Assembly), TaskScheduler.Default);

        Clock.Clear();
        if (options.TestStart is { } start)
        {
            Clock.FollowSteps(start);
        }

        Chance.BeginRun(options.Seed);
        EngineLog.BeginRun();
        Input.BeginRun();
        Tweens.BeginRun();
        AnimationSystem.BeginRun();
        CameraBrain.BeginRun();
        Lifecycle.Equip = game.Equip;
        var host = _current = new GameHost(game, options);
        EngineLog.Information($"Seed {Chance.Seed}");
        Assets.Folder = options.ContentFolder;
        Problems.AreListed = options.ChecksContent;
        var index = Task.WhenAll(types, entries).ContinueWith(_ => AssetIndex.Link(entries.Result, problems), TaskScheduler.Default);
        Preferences.Load();
        if (!options.IsHeadless)
        {
            Display.Open(game.Title, options.WindowSize);
            WorldPainter.BeginRun();
        }

        CanvasSystem.BeginRun();
        Sounds.BeginRun(hasSpeakers: !options.IsHeadless);
        if (Display.HasWindow && Assets.FindFile(game.IconPath) is { } icon)
        {
            WindowFrame.SetIcon(icon);
        }

        Task.WaitAll(types, index);
        Assets.Use(index.Result);
        if (Display.HasWindow)
        {
            WarmUp.Begin(game.GetType().Assembly);
            Sounds.Prepare();
        }

        game.Begin(options);
        return host;
    }

    /// <summary>Plays until somebody quits, the window is closed or <paramref name="mostSteps"/> are done; answers the exit code.</summary>
    public int Run(long mostSteps = long.MaxValue)
    {
        if (Display.HasWindow)
        {
            WindowFrame.LimitPictures();
        }

        var last = Stopwatch.GetTimestamp();
        var owed = 0.0;
        while (ExitCode is null && Clock.Step < mostSteps)
        {
            if (!Display.HasWindow)
            {
                StepLoop.Step();
                continue;
            }

            Display.ReadDevices();
            if (Raylib.WindowShouldClose())
            {
                Quit();
                continue;
            }

            if (Raylib.IsWindowMinimized())
            {
                Display.WaitForEvent();
                continue;
            }

            var now = Stopwatch.GetTimestamp();
            owed = Math.Min(owed + Stopwatch.GetElapsedTime(last, now).TotalSeconds, MostStepsPerFrame * (double)Clock.StepSeconds);
            last = now;
            while (owed >= Clock.StepSeconds && ExitCode is null && Clock.Step < mostSteps)
            {
                StepLoop.Step();
                owed -= Clock.StepSeconds;
            }

            Display.Draw((float)(owed / Clock.StepSeconds));
            Display.Show();
        }

        return ExitCode ?? 0;
    }

    /// <summary>Closes the run down and answers what outlived it and should not have.</summary>
    public IReadOnlyList<string> End()
    {
        if (_hasEnded)
        {
            return [];
        }

        _hasEnded = true;
        Guard.Run(_game, _game.End);
        Preferences.Flush();
        Routines.Clear();
        SceneLoader.Clear();
        var leftovers = RunStatics.FindLeftovers();
        RunStatics.Clear();
        Lifecycle.Clear();
        GameThread.Clear();
        StepLoop.Clear();
        Input.Clear();
        CanvasSystem.Clear();
        Display.Close();
        EngineLog.CarryOver();
        EngineLog.Clear();
        _log.Dispose();
        Assets.Clear();
        Clock.Clear();
        Profile.Close();
        ExitCode = null;
        _current = null;
        return leftovers;
    }

    public void Dispose() => End();
}
