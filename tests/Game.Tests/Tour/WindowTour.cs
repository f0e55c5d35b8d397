namespace Bramblemane.Game.Tests;

/// <summary>
/// Leads a player who is half way through the game past every window, tab and HUD, in one language. A stop is a line in one
/// of the files beside this one: reach the window, then <see cref="Look"/> at it, or <see cref="Leave"/> it after a look.
/// </summary>
internal sealed partial class WindowTour(string language, string folder)
{
    /// <summary>Long enough for a window to pop in.</summary>
    private const int StepsToSettle = 40;

    /// <summary>The names of all that was on the screen at a stop.</summary>
    private readonly HashSet<string> _seen = [];

    private string _profile = "";
    private GameRun _run = null!;

    public List<string> Pictures { get; } = [];

    public HashSet<string> Faults { get; } = [];

    private static UIManager Screens => Core.Get<UIManager>()!;

    private static User Owner => Meadow.Owner;

    public void Take()
    {
        MakePlayer("Mid game");
        Play("Main Menu", day: 0, MainMenu, Settings, Gates, FirstMenu, Meadows, Maps, Lessons, Talks, Quests, Happenings, Wild, Care, Herd, Foraging, Tack,
            Book, Bag, Crafting, Shops, Store, Season, Friends, Breeding, Decorating);
        Play("Stable at Lastgate", day: 12, NextSeason);
        MakePlayer("Rich player");
        Play("Stable at Lastgate", day: 0, EveryItem, FindMissedWindows);
    }

    private static T Named<T>(string name)
        where T : DataAsset => Assets.Get<T>(name);

    private static AssetDBEntryAsset Item(string name) => Named<AssetDBEntryAsset>(name);

    private static T Shown<T>()
        where T : Component => Errands.Shown<T>().Last();

    private static string Text(LocalizationEnum key) => new LocalizationKey(key).Text;

    private void MakePlayer(string name)
    {
        GameRun.MakePlayer(name, _profile = Path.Combine(folder, name));
        using var run = GameRun.OfGame(new RunOptions { ProfileFolder = _profile }).Step(2);
        LocalizationManager.Instance!.ChangeLanguage(language);
    }

    private void Play(string scene, int day, params Action[] chapters)
    {
        using (_run = GameRun.OfStart(new RunOptions { SceneName = scene, ProfileFolder = _profile, TestStart = Shopper.FirstDay.AddDays(day) }))
        {
            _run.WaitForArea().OnFoot().Step(60);
            foreach (var chapter in chapters)
            {
                try
                {
                    chapter();
                }
                catch (Exception exception)
                {
                    // One lost way should not hide what is wrong with the other windows.
                    Faults.Add($"The tour lost its way after {Pictures.LastOrDefault()}, in {Screens.DebugVisibleWindows} {exception}");
                    CloseAll();
                }
            }
        }
    }

    /// <summary>Those of the gallery and of the testers are not for players.</summary>
    private void FindMissedWindows() => Faults.UnionWith(Assets.AllOf<WindowHandle>().Select(handle => (handle.Source.File, handle.Template!.Name))
        .Concat(Assets.AllOf<HUDHandle>().Select(handle => (handle.Source.File, handle.Template!.Name)))
        .Where(screen => screen.File.Split('/', '\\')[0] is not ("gallery" or "debug") && !_seen.Contains(screen.Name))
        .Select(screen => $"No sheet shows {screen.Name} of {screen.File}: give it a stop in {nameof(WindowTour)}."));

    private WindowTour Look(string name, int steps = StepsToSettle)
    {
        Pictures.Add($"{language}/{Pictures.Count + 1:000} {name}");
        _run.Step(steps).Picture(Pictures[^1]);
        var shown = Errands.Shown<Canvas>().SelectMany(canvas => canvas.SceneObject.Descend()).Where(part => part.IsActive);
        _seen.UnionWith(shown.Select(part => part.Name.Split('(')[0].TrimEnd()));
        Faults.UnionWith(Proofreader.FindFaults());
        return this;
    }

    private WindowTour Leave(string name, int steps = StepsToSettle) => Look(name, steps).CloseAll();

    private WindowTour CloseAll()
    {
        do
        {
            Screens.CloseAllWindows();
            _run.Step(20);
        }
        while (Screens.NumWindowsOpen > 0);
        return this;
    }

    private WindowTour Back() => Do(_run.Dismiss());

    private WindowTour Tap(LocalizationEnum key) => Tap(Text(key));

    /// <summary>Waits a moment first, since a button that has only just come may still be moving.</summary>
    private WindowTour Tap(string text) => Do(_run.StepUntil(() => Widget.FindPlace(text) is not null, what: text).Step(15).Tap(text));

    /// <summary>For a window that takes long to come by.</summary>
    private WindowTour Open(string handle) => Open<Window>(handle, _ => { });

    private WindowTour Open<T>(string handle, Action<T> setup)
        where T : Window
    {
        Screens.OpenWindow(Named<WindowHandle>(handle), setup);
        return this;
    }

    /// <summary>Goes on with the tour after verbs of the run.</summary>
    private WindowTour Do(GameRun run)
    {
        _run = run;
        return this;
    }

    private WindowTour Enter(string scene)
    {
        Atlas.Travel.SwitchTo(Named<SceneAsset>(scene));
        return Do(_run.WaitForArea(scene).OnFoot().Step(60));
    }
}
