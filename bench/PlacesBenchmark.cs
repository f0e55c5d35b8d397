/*
 * Goes through the places twice in one run. The first pass times the entry to each and looks at
 * its views by day and night; the second enters again and measures each view at both hours,
 * keeping the busiest. Enter switches the area, LookAt sets clock, rider and detail, and PlayFrame
 * runs the steps and draws, so a view is measured only after these two have prepared it.
 * MemoryBenchmark uses the first pass, through VisitAll, as its journey.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>
/// What each place costs with its animals and finds: entering it, and its busiest view. Needs a display.
/// </summary>
public sealed class PlacesBenchmark : Benchmark
{
    private const int Frames = 12;
    private const double MostMilliseconds = 35;
    private const double MostTimesBare = 1.3;

    /// <summary>Where the meshes alone take less, the ratio only tells what a frame costs anyhow, and the frame's own limit counts.</summary>
    private const double LeastBare = 12;

    private static readonly int[] Hours = [8, 20];

    /// <summary>The arrival and three landmarks, each as x, z and the direction in which the rider looks.</summary>
    private static readonly (string Area, Vector3[] Views)[] Places =
    [
        ("Mutterwood", [new(10, -100, -4), new(-4, -24, 8), new(30, -33, 70), new(-28, 70, -5)]),
        ("The Withers", [new(10, -100, -8), new(-46, 14, 20), new(12, 48, 35), new(86, -44, 40)]),
        ("Upper Hum", [new(11, -48, -6), new(9, -11, -25), new(5, 28, 20), new(-30, 16, 300)]),
        ("The Ear", [new(35, 1, 275), new(14, 1, 270), new(-22, 13, 312), new(18, -6, 140)]),
        ("Low Tidings", [new(-7, 55, 190), new(-18, -22, 215), new(66, -40, 115), new(-74, -10, 250)]),
        ("Wornstone", [new(-1.6f, 42, 196), new(-2, 9, 168), new(8, 4, 65), new(0, -10, 180)]),
        ("Wetfoot Meadow", [new(30, -94, -24), new(8, -54, -10), new(-38, -24, 300), new(9, 11, 40)]),
    ];

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea();
        foreach (var (area, views) in Places)
        {
            yield return new Figure($"entering {area}", 3, Visit(run, area, views), "s");
        }

        foreach (var (area, views) in Places)
        {
            Enter(run, area);
            // Tuples compare by their first value, so the eight measurements are ranked by
            // milliseconds, and the ratio and the bare time are those of that same view. Of (30,
            // 1.1, 25) and (20, 1.5, 10) the first wins, and 1.1 is reported although 1.5 is
            // larger.
            var (milliseconds, timesBare, bare) = views.SelectMany(_ => Hours, (view, hour) => MeasureView(run, area, view, hour)).Max();
            yield return new Figure($"the busiest frame of {area}", MostMilliseconds, milliseconds);
            // With bare meshes at 10 ms the ratio is only shown; at 12 or more it counts.
            yield return new Figure("  against its meshes by bare calls", MostTimesBare, timesBare, "x") { IsOnlyShown = bare < LeastBare };
        }
    }

    internal static void VisitAll(GameRun run) => Array.ForEach(Places, place => Visit(run, place.Area, place.Views));

    /// <summary>Sees every view by day and by night, and answers how long entering took.</summary>
    private static double Visit(GameRun run, string area, Vector3[] views)
    {
        var seconds = Enter(run, area);
        foreach (var (view, hour) in views.SelectMany(_ => Hours, (view, hour) => (view, hour)))
        {
            LookAt(run, view, hour);
            PlayFrame();
            PlayFrame();
        }

        return seconds;
    }

    /// <summary>
    /// The clock runs until a first frame has been drawn, so what is made ready only for drawing is
    /// part of the entry.
    /// </summary>
    private static double Enter(GameRun run, string area)
    {
        var start = System.Diagnostics.Stopwatch.GetTimestamp();
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area));
        run.WaitForArea(area);
        PlayFrame();
        return System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>
    /// Overrides the clock, sets the rider on the ground at the view's x and z, turns him and fixes
    /// the finest detail. The rotation is set after the teleport, and three steps follow before the
    /// camera forgets where it was.
    /// </summary>
    private static void LookAt(GameRun run, Vector3 view, int hour)
    {
        var level = GameLevel.Instance!;
        var clock = level.SceneObject.Get<GameTimeManager>()!;
        (clock.OverrideRelativeTime, clock.RelativeTimeOverride) = (true, new TimeManager.Time(hour, 0));
        level.Player!.Controller.TeleportTo(new Vector3(view.X, Terrain.Current!.HeightAt(view.X, view.Y), view.Y));
        level.Player.Transform.Rotation = Turn.Yaw(view.Z);
        run.Step(3);
        level.SceneObject.Get<CameraManager>()!.PlayerVirtualCamera!.ForgetPrevious();
        Detail.Fix(1);
    }

    /// <summary>
    /// The frame is timed twice: alone for its milliseconds, then beside the bare drawing for the
    /// ratio. The bare scene is built from the view that LookAt has set up and is released once the
    /// comparison is done.
    /// </summary>
    private static (double Milliseconds, double TimesBare, double Bare) MeasureView(GameRun run, string area, Vector3 view, int hour)
    {
        LookAt(run, view, hour);
        var milliseconds = Median(Frames, PlayFrame);
        run.Picture($"{area} at {view.X}, {view.Y}, hour {hour}");
        using var bare = new BareScene(DrawnMesh.OfNextPicture(), Camera.Main!);
        var (times, alone) = Compare(Frames, PlayFrame, bare.Draw);
        return (milliseconds, times, alone);
    }

    /// <summary>
    /// Two steps to a picture, where PictureBenchmark takes three, so the milliseconds of the two
    /// are not directly comparable.
    /// </summary>
    private static void PlayFrame()
    {
        StepLoop.Step();
        StepLoop.Step();
        Display.Draw(0.5f);
        Display.Show();
    }
}
