using System.Globalization;
using Bramblemane.Game;
using Bramblemane.Server;
using Input = Bramblemane.Engine.Input;

namespace Bramblemane.Harness;

/// <summary>
/// Plays the game, or a bare scene, as a player would: step by step, by mouse and keys, with a profile of its own.
/// Ending a run fails when it left errors or handlers behind. One run at a time per process.
/// </summary>
public sealed class GameRun : IDisposable
{
    /// <summary>Some things wait until they have been seen.</summary>
    private const int StepsBetweenPictures = 20;

    /// <summary>Enough game time to cross an area on foot.</summary>
    private const float LongSeconds = 180;

    private static readonly DateTime Start = new(2026, 3, 14, 9, 0, 0, DateTimeKind.Utc);

    private static GameRun? _running;

    private readonly GameHost _host;
    private readonly string? _ownFolder;
    private readonly List<string> _failedInjections = [];
    private int _expectedErrors;

    private GameRun(GameHost host, GameServer? server, string? ownFolder)
    {
        _host = host;
        Server = server!;
        _ownFolder = ownFolder;
        _running = this;
        EngineLog.Written += NoteFailedInjection;
    }

    /// <summary>Set, it makes every run open a real window and save the pictures that the test asks for there.</summary>
    public static string? PicturesFolder { get; } = Environment.GetEnvironmentVariable("BRAMBLEMANE_PICTURES");

    /// <summary>The seed of the first run; further runs of a test follow from it.</summary>
    public static int FirstSeed { get; } = int.TryParse(Environment.GetEnvironmentVariable("BRAMBLEMANE_SEED"), out var seed) ? seed : 1;

    /// <summary>The server of this run alone; its accounts lie in the profile. An empty scene has none.</summary>
    public GameServer Server { get; }

    public IReadOnlyList<LogLine> Errors => _host.Errors;

    /// <summary>
    /// Starts the game with its managers alone: the test logs in or loads a scene itself. Pass the folder of an earlier
    /// run to go on with its profile.
    /// </summary>
    public static GameRun OfGame(RunOptions? options = null) =>
        Begin(new BramblemaneGame(), options is { SceneName.Length: > 0 } ? options : (options ?? new RunOptions()) with { SceneName = BramblemaneGame.ManagersScene });

    /// <summary>Starts the game as a player does, from the first picture on.</summary>
    public static GameRun OfStart(RunOptions? options = null) => Begin(new BramblemaneGame(), options ?? new RunOptions());

    /// <summary>As <see cref="OfStart"/>, but always in a real window, for measuring pictures.</summary>
    public static GameRun InWindow(RunOptions options) => Begin(new BramblemaneGame(), options, needsWindow: true);

    /// <summary>An empty scene without content or game, for what a test builds itself.</summary>
    public static GameRun OfEmptyScene(RunOptions? options = null) =>
        Begin(new EmptyGame(), (options ?? new RunOptions()) with { ContentFolder = "" });

    /// <summary>Makes the profile in <paramref name="folder"/> that of a player from content/players; start the game in it then.</summary>
    public static void MakePlayer(string name, string folder)
    {
        using var run = OfGame(new RunOptions { ProfileFolder = folder });
        bool? isMade = null;
        run.Step(2);
        Assets.Get<SavedPlayer>(name).Make(success => isMade = success);
        run.StepUntil(() => isMade == true, what: $"a profile for {name}");
    }

    public GameRun Step(int count = 1)
    {
        for (var done = 0; done < count; done++)
        {
            StepLoop.Step();
            if (Display.HasWindow && Clock.Step % StepsBetweenPictures == 0)
            {
                Display.Draw(1);
                Display.Show();
            }
        }

        return this;
    }

    /// <summary>Steps until <paramref name="holds"/>; after <paramref name="mostSeconds"/> of game time it fails.</summary>
    public GameRun StepUntil(Func<bool> holds, float mostSeconds = 20, string what = "the condition") => Do(Verbs.Until(holds, what), mostSeconds);

    /// <summary>Steps through one of the <see cref="Verbs"/>; after <paramref name="mostSeconds"/> of game time it fails.</summary>
    public GameRun Do(IEnumerable<string> verb, float mostSeconds = 20)
    {
        var last = Clock.Step + (long)(mostSeconds * Clock.StepsPerSecond);
        foreach (var awaited in verb)
        {
            if (Clock.Step >= last)
            {
                Picture("timeout");
                throw new TimeoutException($"After {mostSeconds} s it is still waiting for {awaited}. Errors: {string.Join("; ", Errors)}");
            }

            Step();
        }

        return this;
    }

    public GameRun WaitForArea(string? area = null) => Do(Verbs.WaitForArea(area), LongSeconds);

    public GameRun GoTo(string name, float near = 2.5f) => Do(Verbs.GoTo(name, near), LongSeconds);

    public GameRun GoTo(SceneObject thing, float near = 2.5f) => Do(Verbs.GoTo(thing, near), LongSeconds);

    public GameRun TalkTo(string name) => Do(Verbs.TalkTo(name), LongSeconds);

    public GameRun TalkTo(SceneObject thing) => Do(Verbs.TalkTo(thing), LongSeconds);

    public GameRun Answer(LocalizationEnum key) => Do(Verbs.Answer(key));

    public GameRun ReadOn() => Do(Verbs.ReadOn(), LongSeconds);

    /// <summary>Presses and releases the left button there, in logical units from the bottom left.</summary>
    public GameRun Tap(Vector2 position) => Do(Verbs.Tap(position));

    /// <summary>Presses the widget that says so or is called so, as soon as it can be pressed.</summary>
    public GameRun Tap(string text, float mostSeconds = 20) => Do(Verbs.Tap(text), mostSeconds);

    public GameRun Tap(LocalizationEnum key, float mostSeconds = 20) => Do(Verbs.Tap(key), mostSeconds);

    public GameRun TapOn(SceneObject thing, float height = 1) => Do(Verbs.TapOn(thing, height));

    /// <summary>Presses the left button there and keeps it down.</summary>
    public GameRun Hold(Vector2 position)
    {
        Input.Post(new InputEvent.MouseMoved(position));
        Input.Post(new InputEvent.MouseChanged(MouseButton.Left, true));
        return Step(2);
    }

    /// <summary>Moves the mouse evenly, as a hand does.</summary>
    public GameRun MoveTo(Vector2 position, float seconds = 0.25f)
    {
        var from = Input.MousePosition;
        var steps = Math.Max(1, (int)(seconds * Clock.StepsPerSecond));
        for (var done = 1; done <= steps; done++)
        {
            Input.Post(new InputEvent.MouseMoved(Vector2.Lerp(from, position, done / (float)steps)));
            Step();
        }

        return this;
    }

    public GameRun LetGo()
    {
        Input.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        return Step(2);
    }

    public GameRun Drag(Vector2 from, Vector2 to, float seconds = 0.25f) => Hold(from).MoveTo(to, seconds).LetGo();

    public GameRun Press(Key key)
    {
        Input.Post(new InputEvent.KeyChanged(key, true));
        Input.Post(new InputEvent.KeyChanged(key, false));
        return Step(3);
    }

    /// <summary>Saves what a player would see now, when the run has a window.</summary>
    public GameRun Picture(string name)
    {
        if (PicturesFolder is not null)
        {
            Display.SaveScreenshot(Path.Combine(PicturesFolder, name + ".png"));
        }

        return this;
    }

    /// <summary>Says that the test caused that many errors on purpose.</summary>
    public GameRun ExpectErrors(int count)
    {
        _expectedErrors += count;
        return this;
    }

    public void Dispose()
    {
        var errors = _host.Errors.ToArray();
        List<string> leftovers = [.. _failedInjections.Distinct(), .. End()];
        if (errors.Length != _expectedErrors)
        {
            throw new InvalidOperationException(
                $"The run logged {errors.Length} errors, {_expectedErrors} were expected:\n{string.Join("\n", errors.Select(error => $"{error}\n{error.StackTrace}"))}");
        }

        if (leftovers.Count > 0)
        {
            throw new InvalidOperationException($"The run left behind:\n{string.Join("\n", leftovers)}");
        }
    }

    private static GameRun Begin(IGame game, RunOptions options, bool needsWindow = false)
    {
        // A test that failed before it held its run could not end it.
        _running?.End();

        // Tests read English words, whatever the computer speaks.
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("en");
        var ownFolder = options.ProfileFolder == Profile.DefaultFolder
            ? Directory.CreateTempSubdirectory("bramblemane-").FullName
            : null;
        options = options with
        {
            IsHeadless = PicturesFolder is null && !needsWindow,
            ProfileFolder = ownFolder ?? options.ProfileFolder,
            TestStart = options.TestStart ?? Start,
        };
        options = options with { Seed = options.Seed ?? NextSeed(options.ProfileFolder) };
        var server = game is EmptyGame || options.ServerUrl.Length > 0 ? null : StartServer(options);
        var host = GameHost.Start(game, options with { ServerUrl = server?.Url ?? options.ServerUrl })
            ?? throw new InvalidOperationException($"The profile in {options.ProfileFolder} is in use.");
        return new GameRun(host, server, ownFolder);
    }

    private IReadOnlyList<string> End()
    {
        _running = null;
        var leftovers = _host.End();
        Server?.DisposeAsync().AsTask().Wait();
        if (_ownFolder is not null)
        {
            Directory.Delete(_ownFolder, recursive: true);
        }

        return leftovers;
    }

    /// <summary>Only a warning in play; in an area, where all managers stand, it is a mistake that would show much later.</summary>
    private void NoteFailedInjection(LogLine line)
    {
        if (GameLevel.IsValid && line.Text.StartsWith("Could not inject", StringComparison.Ordinal))
        {
            _failedInjections.Add(line.ToString());
        }
    }

    /// <summary>
    /// A second start of a profile gets another seed than the first: with the same one, no test could tell what was kept
    /// from what was drawn again.
    /// </summary>
    private static int NextSeed(string profileFolder)
    {
        var counter = Path.Combine(Directory.CreateDirectory(profileFolder).FullName, "starts");
        File.AppendAllText(counter, ".");
        Console.WriteLine($"BRAMBLEMANE_SEED={FirstSeed} plays this again.");
        return unchecked((FirstSeed * 1000) + (int)new FileInfo(counter).Length);
    }

    /// <summary>It lives by the clock of the run, so that both agree on the date.</summary>
    private static GameServer StartServer(RunOptions options) => GameServer.StartAsync(new ServerOptions
    {
        Port = 0,
        DataFolder = Path.Combine(options.ProfileFolder, "server"),
        ContentFolder = options.ContentFolder,
        Linger = TimeSpan.Zero,
        IsForTesting = true,
        UtcNow = FollowRun(options.TestStart!.Value),
    }).GetAwaiter().GetResult();

    /// <summary>
    /// Before and after a run the clock is the machine's. A request that is late must not read that: the server never turns its
    /// time back, and every later start of the profile would live on today's date.
    /// </summary>
    private static Func<DateTime> FollowRun(DateTime last) =>
        () => last = Clock.FollowsSteps && Clock.UtcNow is var now && Clock.FollowsSteps ? now : last;

    private sealed class EmptyGame : IGame
    {
        public string Title => "Empty";

        public void Begin(RunOptions options) => SceneLoader.Create("Test");

        public void Equip(Component component) => DependencyManager.Instance.Equip(component);

        public void End()
        {
        }
    }
}
