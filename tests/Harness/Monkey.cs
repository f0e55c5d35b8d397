using Bramblemane.Game;
using Input = Bramblemane.Engine.Input;

namespace Bramblemane.Harness;

/// <summary>
/// Plays without sense or patience, by mouse and keys alone, and fails on what no player may ever meet: an error, dead
/// input, a screen that cannot be left, a debt. It may press Quit: a <see cref="GameRun"/> goes on regardless.
/// </summary>
public sealed class Monkey(GameRun run, int seed)
{
    /// <summary>Longer than any cut-scene or journey.</summary>
    private const float MostDeadSeconds = 60;

    /// <summary>
    /// After so long without the world it looks for the way out: for so long with Escape, then for as long without, which would
    /// only undo each step of a way that leads through several windows.
    /// </summary>
    private const float BoredSeconds = 40;

    private const float MostTrappedSeconds = 240;

    /// <summary>What is wrong for good shows to those who look on for a while, as players do who have just arrived.</summary>
    private const int IdleSeconds = 15;

    private const int NearAgents = 6;
    private const int ActsTold = 30;

    private readonly Random _chance = new(seed);
    private readonly Law[] _laws = [new TimePasses(), new RiderIsSeen(), new NobodyStandsInTheRider(), new HandButtonHelps(), new NothingIsLost(run.Server)];
    private readonly List<string> _acts = [];
    private readonly Dictionary<string, int> _uses = [];
    private readonly SortedSet<string> _screensSeen = new(StringComparer.Ordinal);
    private float _lastEnabled;
    private float _lastOffered;
    private float _lastFree;
    private string _screen = "";

    private static float Now => (float)Clock.Step / Clock.StepsPerSecond;

    private int EscapesOfHundred => (int)((Now - _lastFree) / BoredSeconds) switch
    {
        0 => 5,
        var spells => spells % 2 == 0 ? 0 : 40,
    };

    /// <summary>Plays for so much game time and on until it is back in a world that answers; then tells where it has been.</summary>
    public string Play(TimeSpan time)
    {
        WebPage.Show = _ => { };
        _lastEnabled = _lastOffered = _lastFree = Now;
        for (var end = Now + time.TotalSeconds; Now < end || Math.Min(_lastFree, Math.Min(_lastEnabled, _lastOffered)) < end;)
        {
            var (what, verb) = ChooseAct();
            _acts.Add($"{Now,7:F1} s  {Find<SceneManager>()?.CurrentSceneInfo?.Name} [{_screen}]  {what}");

            // A third of its acts follow at once, into whatever the last one has set moving.
            foreach (var _ in verb.Concat(Verbs.Wait(_chance.Next(3) == 0 ? 0 : _chance.Next(45))))
            {
                run.Step();
                Watch();
            }

            CheckBalances();
        }

        return $"{_acts.Count} acts on {_uses.Count} things, in {string.Join(" ", _screensSeen)}\nThe last: {_acts[^1]}";
    }

    private static T? Find<T>()
        where T : class => DependencyManager.Instance.Has<T>() ? Core.Get<T>() : null;

    /// <summary>What covers the world; empty when nothing does.</summary>
    private static string DescribeScreen() => Find<UIManager>() switch
    {
        null or { IsScreenFree: true } => "",
        { NumWindowsOpen: > 0 } screens => screens.DebugVisibleWindows,
        _ => "a map or cut-scene,",
    };

    /// <summary>Whatever a press would reach now, with the place for it.</summary>
    private static List<(string Name, Vector2 Place)> FindTargets() =>
    [
        .. from component in SceneLoader.FindAll<Component>()
           where component is IPointerClick or IPointerDown or IDrag && component is { IsActiveAndEnabled: true, Transform: RectTransform }
           where component is not Widget { CanBeUsed: false }
           let place = ((RectTransform)component.Transform).WorldRect.Center
           where IsOnScreen(place) && Lineage(EventSystem.Current?.FindTop(place)?.Transform).Contains(component.Transform)
           select (string.Join('/', Lineage(component.Transform).Take(3).Reverse().Select(part => part.SceneObject.Name)), place),
    ];

    private static List<NPCAgent> FindAgents(int most) =>
    [
        .. SceneLoader.FindAll<NPCAgent>()
            .OrderBy(agent => Vector3.DistanceSquared(agent.Transform.Position, GameLevel.Instance!.Player!.Transform.Position))
            .Take(most),
    ];

    private static IEnumerable<Transform> Lineage(Transform? part)
    {
        for (; part is not null; part = part.Parent)
        {
            yield return part;
        }
    }

    private static bool IsOnScreen(Vector2 place) => new Rect(0, 0, Display.Width, Display.Height).Contains(place);

    private static IEnumerable<string> Post(InputEvent input)
    {
        Input.Post(input);
        return Verbs.Wait(2);
    }

    private static IEnumerable<string> Hold(Vector2 from, Vector2 to, int steps, Func<IEnumerable<string>>? meanwhile = null) =>
        Post(new InputEvent.MouseMoved(from))
            .Then(() => Post(new InputEvent.MouseChanged(MouseButton.Left, true)))
            .Concat(Enumerable.Range(1, 4).SelectMany(part => Post(new InputEvent.MouseMoved(Vector2.Lerp(from, to, part / 4f)))))
            .Concat(Verbs.Wait(steps))
            .Then(meanwhile ?? (() => []))
            .Then(Verbs.LetGo);

    private (string What, IEnumerable<string> Verb) ChooseAct()
    {
        var targets = FindTargets();

        // On the last night there is nothing to press on purpose, until the player stands still.
        _lastOffered = targets.Count > 0 || SceneLoader.FindAll<WaryApproach>().Any(vigil => vigil.IsActiveAndEnabled) ? Now : _lastOffered;
        if (_acts.Count == 0 || _chance.Next(150) == 0)
        {
            return ("nothing", Verbs.Wait(IdleSeconds * Clock.StepsPerSecond));
        }

        if (_chance.Next(100) < EscapesOfHundred)
        {
            return ("Escape", Verbs.Escape());
        }

        var isInWorld = _screen.Length == 0 && GameLevel.IsValid && GameLevel.Instance!.Player.IsAlive();
        if (isInWorld && _chance.Next(6) == 0 && FindAgents(_chance.Next(4) == 0 ? int.MaxValue : NearAgents) is [_, ..] agents)
        {
            return Visit(PickRare(agents, agent => agent.SceneObject.Name).SceneObject);
        }

        var (name, place) = targets.Count > 0 && _chance.Next(100) < (isInWorld ? 55 : 88) ? PickRare(targets, target => target.Name) : ("anything", Anywhere());
        var (other, steps) = (Anywhere(), _chance.Next(90));
        name = $"{name} at {place:F0}";
        return _chance.Next(100) switch
        {
            < 58 => ($"click {name}", Verbs.Tap(place)),
            < 70 => ($"double-click {name}", Verbs.Tap(place).Then(() => Verbs.Tap(place))),
            < 78 => ($"drag {name} to {other:F0}", Verbs.Drag(place, other)),
            < 86 => ($"pull {name} to {other:F0} for {steps} steps", Hold(place, other, steps)),
            < 93 => ($"hold {name} for {steps} steps", Hold(place, place, steps)),
            < 97 => ($"hold {name} for {steps} steps and press Escape", Hold(place, place, steps, Verbs.Escape)),
            _ => ($"turn the wheel over {name}", Post(new InputEvent.MouseMoved(place)).Then(() => Post(new InputEvent.WheelTurned(_chance.Next(-5, 6))))),
        };
    }

    /// <summary>Chance alone would never find a shop or a signpost. It gives up when something comes between.</summary>
    private (string What, IEnumerable<string> Verb) Visit(SceneObject thing)
    {
        const int MostSteps = 15 * Clock.StepsPerSecond;
        var level = GameLevel.Instance;
        bool IsWayFree() => !thing.IsDestroyed && level.IsAlive() && _screen.Length == 0 && Find<SceneManager>() is { IsSwitching: false };
        IEnumerable<string> Walk()
        {
            using var way = Verbs.TalkTo(thing).Take(MostSteps).GetEnumerator();
            while (IsWayFree() && way.MoveNext())
            {
                yield return way.Current;
            }
        }

        return ($"visit {thing.Name}", Walk().Then(Verbs.LetGo));
    }

    private Vector2 Anywhere() => new(_chance.NextSingle() * Display.Width, _chance.NextSingle() * Display.Height);

    /// <summary>Of three by chance, the one it has used least: that leads it into the depths of the menus.</summary>
    private T PickRare<T>(List<T> things, Func<T, string> nameOf)
    {
        var picked = _chance.GetItems([.. things], 3).MinBy(thing => _uses.GetValueOrDefault(nameOf(thing)))!;
        _uses[nameOf(picked)] = _uses.GetValueOrDefault(nameOf(picked)) + 1;
        return picked;
    }

    private void Watch()
    {
        if (DescribeScreen() is var screen && screen != _screen)
        {
            _screen = screen;
            _screensSeen.Add($"{screen.Split(',', StringSplitOptions.RemoveEmptyEntries).LastOrDefault() ?? Find<SceneManager>()?.CurrentSceneInfo?.Name};");
        }

        _lastFree = _screen.Length > 0 ? _lastFree : Now;
        _lastEnabled = Find<InputManager>() is { IsEnabled: false } ? _lastEnabled : Now;
        Require(run.Errors.Count == 0, "An error was logged");
        Require(Now - _lastEnabled < MostDeadSeconds, "Input stays switched off");
        Require(Now - _lastOffered < MostDeadSeconds, "Nothing on the screen can be pressed any more");
        Require(Now - _lastFree < MostTrappedSeconds, "This screen cannot be left");
        foreach (var law in _laws)
        {
            Require(law.Holds(), law.Fault);
        }
    }

    private void CheckBalances()
    {
        if (Find<UserManager>()?.LocalUser is { IsLoaded: true } user)
        {
            Require(user.Currency is { Soft: >= 0, Hard: >= 0 }, "The purse holds less than nothing");
            Require(user.Items.UniqueItems.All(item => user.Items.NumberOfItem(item) >= 0), "The bag holds less than none of something");
        }
    }

    private void Require(bool holds, string fault)
    {
        if (holds)
        {
            return;
        }

        run.Picture("monkey");
        var errors = run.Errors.Select(error => $"{error}\n{error.StackTrace}");
        var report = string.Join('\n', [$"{fault} (seed {seed}, {Now:F1} s).", .. errors, "The last acts:", .. _acts.TakeLast(ActsTold)]);

        // They are told here, with the acts: the end of the run must not put its own failure in the place of this one.
        run.ExpectErrors(run.Errors.Count);
        throw new InvalidOperationException(report);
    }
}
