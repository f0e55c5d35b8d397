/*
 * Times whole frames in three settings, one after another: the meadow with a herd, a village
 * square and a field of equal props. PlayFrame is the unit throughout, several steps and one drawn
 * picture. For the meadow, RideTo brings rider, clock and herd to a view, which is then measured
 * at the finest detail and again with the detail set free. CompareWithBareCalls draws the meshes
 * of the current picture without the game around them and gives the ratio. Each setting opens its
 * own run, which is closed before the next one starts.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>
/// What a whole frame of the game costs at 1280 x 720 for a rider among horses, at the finest detail and at the one that the
/// game chooses, and how the busiest of these views compares with drawing its meshes by bare calls. Needs a display.
/// </summary>
public sealed class PictureBenchmark : Benchmark
{
    private const int Frames = 40;
    private const double MostMilliseconds = 40;
    private const double MostTimesBare = 1.3;

    /// <summary>As many as are due while a frame takes as long as it may.</summary>
    private const int StepsInFrame = 3;

    /// <summary>Right of and ahead of the rider, whose own horse is the sixth.</summary>
    private static readonly Vector3[] HerdPlaces = [new(-2.5f, 0, 2), new(3, 0, 3), new(-4, 0, 7), new(1.5f, 0, 9), new(6, 0, 12)];

    private static readonly View[] Views =
    [
        new("at the carrier's stop", From: new(33, -99), To: new(30.8f, -94.6f), Hour: 12),
        new("at the plank bridge", From: new(-1, -24), To: new(0, -10), Hour: 12),
        new("before the mill", From: new(-38, -24), To: new(-52, -16), Hour: 12),
        new("under the willow", From: new(9, 11), To: new(19, 21), Hour: 12),
        new("at the stop by night", From: new(33, -99), To: new(30.8f, -94.6f), Hour: 21),
    ];

    private static Player Player => GameLevel.Instance!.Player!;

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            return [];
        }

        return MeasureFirstArea().Concat(MeasureVillage()).Concat(MeasureProps());
    }

    private static IEnumerable<Figure> MeasureFirstArea()
    {
        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wetfoot Meadow" })
            .WaitForArea();
        Player.Horse.Mount(GameLevel.Instance!.ActiveHorse!);
        run.Step(120);

        var busiest = (Milliseconds: 0.0, TimesBare: 0.0);
        foreach (var view in Views)
        {
            var herd = RideTo(run, view);
            Detail.Fix(1);
            var milliseconds = Median(Frames, PlayFrame);
            RequireInView(herd);
            run.Picture(view.Name);
            yield return new Figure($"a whole frame with 6 horses {view.Name}, finest", MostMilliseconds, milliseconds) { IsOnlyShown = true };

            // The comparison has to be made now, while the herd stands and the detail is still at
            // its finest. It runs for each view that is slower than those before it, and the last
            // one made is kept. As the time starts at 0, the first view is compared in any case.
            if (milliseconds > busiest.Milliseconds)
            {
                busiest = (milliseconds, CompareWithBareCalls());
            }

            // The detail adapts during the very frames that are timed, so the median includes its
            // way there. The level in the figure's name is read afterwards and is the one it has
            // reached.
            Detail.IsFixed = false;
            var asPlayed = Median(Frames, PlayFrame);
            RequireInView(herd);
            run.Picture($"{view.Name}, as played");
            yield return new Figure($"  as played, when the detail has gone to {Detail.Level:0.00}", MostMilliseconds, asPlayed);

            // Without this, each view would add five more horses to those of the last.
            Array.ForEach(herd, horse => horse.SceneObject.Destroy());
        }

        yield return new Figure("the busiest of them against its meshes by bare calls", MostTimesBare, busiest.TimesBare, "x");
    }

    private static IEnumerable<Figure> MeasureVillage()
    {
        using var run = Show("gallery wornstone");
        yield return new Figure("a frame of the village square with 6 people", MostMilliseconds, Median(Frames, PlayFrame));
    }

    /// <summary>Hundreds of objects of one kind, each with a renderer of its own.</summary>
    private static IEnumerable<Figure> MeasureProps()
    {
        const int Across = 24;
        using var run = Show("gallery props");
        for (var index = 0; index < Across * Across; index++)
        {
            var prop = SceneObject.Create("prop");
            // Rows of 24, a metre apart and centred on x, the first at z = 4: index 50 is column 2
            // of row 2 and stands at (-10, 0, 6).
            prop.Transform.Position = new Vector3((index % Across) - (Across / 2f), 0, (index / Across) + 4);
            prop.Add<MeshRenderer>().Model = "boulder";
        }

        yield return new Figure($"{Across * Across} props against their meshes by bare calls", MostTimesBare, CompareWithBareCalls(), "x");
    }

    /// <summary>
    /// Waits up to 60 seconds for the scene and fixes the finest detail. The caller owns the run
    /// and must dispose it.
    /// </summary>
    private static GameRun Show(string scene)
    {
        var run = GameRun.InWindow(new RunOptions { SceneName = scene }).StepUntil(() => SceneLoader.Find(scene) is not null, mostSeconds: 60);
        Detail.Fix(1);
        return run;
    }

    /// <summary>
    /// The meshes are gathered from the game's next picture, so the view, the detail and the
    /// objects must be in place before the call.
    /// </summary>
    private static double CompareWithBareCalls()
    {
        using var bare = new BareScene(DrawnMesh.OfNextPicture(), Camera.Main!);
        return Compare(Frames, PlayFrame, bare.Draw).Times;
    }

    /// <summary>
    /// The order counts: the rider walks for 420 steps first, because the herd is placed by where
    /// he and the camera have got to by then. The last 30 steps let the new horses settle in before
    /// timing.
    /// </summary>
    private static Horse[] RideTo(GameRun run, View view)
    {
        var clock = GameLevel.Instance!.SceneObject.Get<GameTimeManager>()!;
        (clock.OverrideRelativeTime, clock.RelativeTimeOverride) = (true, new TimeManager.Time(view.Hour, 0));
        Player.Controller.TeleportTo(OnGround(view.From));
        run.Step(60);
        Player.Controller.WalkToPosition(OnGround(view.To));
        run.Step(420);
        // Only the camera's direction over the ground is used. With its tilt, the farther horses
        // would be placed too high or too low.
        var ahead = Turn.Look(Camera.Main!.Transform.Forward with { Y = 0 });
        var herd = HerdPlaces.Select((offset, index) => Herd.Add(index, Player.Transform.Position + Vector3.Transform(offset, ahead))).ToArray();
        run.Step(30);
        return herd;
    }

    /// <summary>
    /// The second number of a place is the world's z; the height comes from the terrain.
    /// </summary>
    private static Vector3 OnGround(Vector2 place) => new(place.X, Terrain.Current!.HeightAt(place.X, place.Y), place.Y);

    private static void PlayFrame()
    {
        for (var step = 0; step < StepsInFrame; step++)
        {
            StepLoop.Step();
        }

        Display.Draw(0.5f);
        Display.Show();
    }

    /// <summary>
    /// Looks at one point a metre above each horse's position. It throws, because a picture with
    /// fewer horses would give a time that is too good.
    /// </summary>
    private static void RequireInView(Horse[] herd)
    {
        if (!herd.All(horse => Camera.Main!.Frustum.Meets(horse.Transform.Position + Vector3.UnitY, 0)))
        {
            throw new InvalidOperationException("A horse has left the picture that is measured.");
        }
    }

    private sealed record View(string Name, Vector2 From, Vector2 To, int Hour);
}
