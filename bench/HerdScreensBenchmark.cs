/*
 * Gives the player twenty horses and twenty companions, lets saving finish, and then takes three
 * screens through the same test: open, scroll from one end to the other, close. Each screen yields
 * the longest step of its first opening and then the median of five more. LongestStepOf needs a
 * world without other scroll views, which is why it closes the windows and steps once before it
 * returns.
 */
using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>Opening and scrolling a herd of twenty horses, twenty companions, and the book of a player who has every breed. Needs a display.</summary>
public sealed class HerdScreensBenchmark : Benchmark
{
    private const int Animals = 20;
    private const int Steps = 90;

    /// <summary>Until the new animals are saved and sent: a run under test waits within a step for the server's answer, a player does not.</summary>
    private const int SecondsToSave = 15;

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wornstone" }).WaitForArea();
        FillHerd();
        run.Step(SecondsToSave * Clock.StepsPerSecond);
        var windows = Core.Get<UIManager>()!;
        (string Name, Action Open)[] screens =
        [
            ("the horses", () => OpenHerd(0)),
            ("the companions", () => OpenHerd(1)),
            ("the book", () => windows.OpenWindow<CollectionBookWindow>(Assets.Get<WindowHandle>("Collection book"))
                .SelectCategory(CollectionBookWindow.OpenCategory.Horses)),
        ];
        foreach (var (name, open) in screens)
        {
            // The first opening also compiles, reads the models and draws every portrait.
            yield return new Figure($"opening and scrolling {name} for the first time: longest step", 16, LongestStepOf(open));
            // Of five sorted values, the one at index 2 is the median.
            yield return new Figure($"{name} again: longest step", 16, Enumerable.Range(0, 5).Select(_ => LongestStepOf(open)).Order().ElementAt(2));
        }

        void OpenHerd(int kind)
        {
            // Set before the window opens, so that the menu comes up with this kind: 0 for horses,
            // 1 for companions.
            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>("Kind of animal shown"), kind);
            windows.OpenWindow<GameMenuWindow>(Assets.Get<WindowHandle>("Game menu"), menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Collections);
        }
    }

    private static void FillHerd()
    {
        var (user, horses, pets) = (Core.Get<UserManager>()!.LocalUser, Core.Get<HorseManager>()!, Core.Get<CompanionManager>()!);
        for (var index = 0; index < Animals; index++)
        {
            // The remainder goes through the breeds again and again, so any number of breeds will
            // do except none, which would divide by zero.
            user.Horses.Add(horses.GenerateHorseModel(horses.Breeds[index % horses.Breeds.Count]), $"Horse {index}", isNew: false, AnimalSourceType.Befriended);
            pets.AddCompanion(pets.Breeds[index % pets.Breeds.Count], null, AnimalSourceType.Befriended);
        }

        foreach (var place in new[] { Assets.Get<AssetDBEntryAsset>("Horse place"), Assets.Get<AssetDBEntryAsset>("Companion place") })
        {
            // Adds just the places missing from twenty: a player who has 3 gets 17.
            user.Items.AddItem(place.Id, Animals - user.Items.NumberOfItem(place), syncWithBackend: false);
        }
    }

    private static double LongestStepOf(Action open)
    {
        Display.Draw(1);
        Display.Show();
        // Starts before the opening, so the first step also carries the cost of making the window
        // and finding its list.
        var (start, longest) = (Stopwatch.GetTimestamp(), 0d);
        open();
        // Throws unless there is exactly one scroll view, so the screen has to create its list
        // during the opening itself.
        var list = SceneLoader.FindAll<ScrollView>().Single();
        for (var step = 0; step < Steps; step++)
        {
            // Goes down from 1 in equal parts and ends at 1 - 89/90, about 0.01, a little short of
            // 0.
            list.NormalizedPosition = new Vector2(0, 1 - ((float)step / Steps));
            StepLoop.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            start = Stopwatch.GetTimestamp();
        }

        Core.Get<UIManager>()!.CloseAllWindows();
        StepLoop.Step();
        return longest;
    }
}
