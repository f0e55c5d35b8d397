/*
 * Fills the yard with 300 pieces and compares it with the meadow, in loading and, given a display,
 * in drawing, then drags a piece about in it. Visit does both comparisons: it switches the scene,
 * times the wait for the area, lets it settle for 120 steps and takes the median frame. The
 * comparisons are ratios, while the drag is held to plain milliseconds.
 */
using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What a crowded yard costs beside the meadow: to load, to draw (given a display), and to drag a piece through.</summary>
public sealed class HomesteadBenchmark : Benchmark
{
    private const int Pieces = 300;
    private const int Frames = 30;

    private static readonly string[] Kinds = ["Wooden bench", "Flower tub", "Lamp post", "Stepping stone", "Hay rack", "Woven fence", "Apple sapling"];

    /// <summary>
    /// Looked up again at each use, because Visit changes scenes and a kept one would belong to a
    /// scene that was left. Throws unless there is exactly one.
    /// </summary>
    private static Decorator Hand => SceneLoader.FindAll<Decorator>().Single();

    public override IEnumerable<Figure> Measure()
    {
        var options = new RunOptions { SceneName = "Lastgate" };
        using var run = (HasDisplay ? GameRun.InWindow(options) : GameRun.OfStart(options)).WaitForArea();
        Furnish();
        Detail.Fix(1);

        // The first visit of each also pays for models and compiled code.
        _ = (Visit("Wetfoot Meadow"), Visit("Lastgate"));
        // Tuples are evaluated from left to right, so the yard is visited last and is the area in
        // which the drag below takes place.
        var (meadow, yard) = (Visit("Wetfoot Meadow"), Visit("Lastgate"));
        yield return new Figure($"loading a yard with {Pieces} pieces against the meadow", 1.5, yard.Load / meadow.Load, "x");
        if (HasDisplay)
        {
            yield return new Figure("its frame against the meadow's", 1.3, yard.Frame / meadow.Frame, "x");
        }

        run.ReadOn().Tap(LocalizationEnum.HUD_DECORATE).Step(60);
        Hand.PickUpAndSelectObject(Hand.SelectedGrid.Objects.OfType<PlaceableGridObject>().First());
        run.Step(60).Hold(new Vector2(667, 200));
        // Each of five rounds gives its longest step, and the middle one of these is reported.
        var longest = Enumerable.Range(0, 5).Select(_ => Enumerable.Range(0, 120).Max(DragStep)).Order().ToArray();
        yield return new Figure("the longest step of a drag", 4, longest[2]);

        (double Load, double Frame) Visit(string area)
        {
            var start = Stopwatch.GetTimestamp();
            Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area), null);
            run.WaitForArea(area);
            var load = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            run.Step(120);
            // The 0 without a display is never divided, as the figure for frames is yielded only
            // with one.
            return (load, HasDisplay ? Median(Frames, DrawFrame) : 0);
        }
    }

    private static void DrawFrame()
    {
        StepLoop.Step();
        Display.Draw(1);
        Display.Show();
    }

    private static double DragStep(int step)
    {
        // One swing in 120 steps: it starts at x 667, where the mouse is held, reaches 1067 at
        // step 30 and 267 at step 90, and comes back, so rounds join without a jump.
        Engine.Input.Post(new InputEvent.MouseMoved(new Vector2(667 + (400 * MathF.Sin(step * MathF.Tau / 120)), 200)));
        var start = Stopwatch.GetTimestamp();
        StepLoop.Step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static void Furnish()
    {
        var items = Core.Get<UserManager>()!.LocalUser.Items;
        for (var count = 0; count < Pieces; count++)
        {
            var item = Assets.Get<AssetDBEntryAsset>(Kinds[count % Kinds.Length]);
            items.AddItem(item);
            var piece = (PlaceableGridObject)GridObject.Create(item, Hand.GridController);
            // Tries places at random until one is free, with no limit on tries, so the yard needs
            // room for all pieces. Halving gives steps of a half: x from -20 to 19.5, z from -12
            // to 17.5.
            do
            {
                Hand.MoveObject(piece, new Vector3(Chance.Source.Next(-40, 40), 2, Chance.Source.Next(-24, 36)) / 2);
            }
            while (!Hand.CanPlaceObject(piece));
            Hand.PlaceObject(piece);
        }
    }
}
