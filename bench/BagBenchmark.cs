/*
 * Puts two of each asset of the asset manager into the local user's bag and times the slowest step
 * while the bag comes up. Measure yields its figures lazily and their order matters: first the
 * cold opening, then nine warm ones, then changes of tab in a menu that is left open. OpenAndClose
 * and TurnToBag prepare the state outside the timing and hand their click to LongestStepOf, which
 * does the measuring.
 */
using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>The bag of a player who owns everything, from the click that opens it until its icons are drawn. Needs a display.</summary>
public sealed class BagBenchmark : Benchmark
{
    private const int StepsToSettle = 30;

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wornstone" }).WaitForArea();
        var items = Core.Get<UserManager>()!.LocalUser.Items;
        foreach (var item in Core.Get<AssetDBManager>()!.Assets)
        {
            items.AddItem(item.Id, 2, syncWithBackend: false);
        }

        // The first opening also compiles, reads the models and draws every icon.
        yield return new Figure("opening the full bag for the first time: longest step", 16, OpenAndClose());
        // Sorted, the fifth of nine values is the median, so a single slow opening does not decide
        // the figure.
        yield return new Figure("opening it again: longest step", 16, Enumerable.Range(0, 9).Select(_ => OpenAndClose()).Order().ElementAt(4));

        var menu = Open(GameMenuWindow.MenuStates.Settings);
        yield return new Figure("turning to the bag in the open menu: longest step", 16, Enumerable.Range(0, 9).Select(_ => TurnToBag(menu)).Order().ElementAt(4));
    }

    private static GameMenuWindow Open(GameMenuWindow.MenuStates tab) =>
        Core.Get<UIManager>()!.OpenWindow<GameMenuWindow>(Assets.Get<WindowHandle>("Game menu"), window => window.OverrideStartingState = tab);

    private static double OpenAndClose()
    {
        Display.Draw(1);
        Display.Show();
        var longest = LongestStepOf(() => Open(GameMenuWindow.MenuStates.Inventory));
        Core.Get<UIManager>()!.CloseAllWindows();
        StepLoop.Step();
        return longest;
    }

    private static double TurnToBag(GameMenuWindow menu)
    {
        // Going back to the settings is stepped before the clock starts, so each call times a real
        // change of tab.
        menu.SetState(GameMenuWindow.MenuStates.Settings);
        StepLoop.Step();
        return LongestStepOf(() => menu.SetState(GameMenuWindow.MenuStates.Inventory));
    }

    private static double LongestStepOf(Action click)
    {
        // The clock starts before the click, so the click's own work counts towards the first
        // step.
        var (start, longest) = (Stopwatch.GetTimestamp(), 0d);
        click();
        for (var step = 0; step < StepsToSettle; step++)
        {
            StepLoop.Step();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            start = Stopwatch.GetTimestamp();
        }

        return longest;
    }
}
