/*
 * Times the fog on its own and compares a frame with a map open against a plain frame in the
 * meadow. Measure opens one run in a window and takes the meadow's frame first, because the map
 * ratios are divided by it. Then it moves the rider for the fog, and after that it switches
 * through the areas, clearing the fog and opening the map in each. The last figure starts from the
 * map that the loop has left open.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What finding new ground costs a galloping rider, and how a picture of every map compares with one of the meadow.</summary>
public sealed class MapBenchmark : Benchmark
{
    private const string Meadow = "Wetfoot Meadow";
    private const float MostTimesTheMeadow = 1.2f;
    private const float GallopPerStep = 0.2f;

    private static readonly string[] Areas = [Meadow, "Mutterwood", "The Withers", "Upper Hum", "The Ear", "Low Tidings", "Wornstone", "Lastgate"];

    private static LevelMapManager Maps => GameLevel.Instance!.Get<LevelMapManager>()!;

    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var run = GameRun.InWindow(new RunOptions { SceneName = Meadow }).WaitForArea().Step(60);
        // The detail is held at one level, so that both sides of a ratio are drawn alike.
        Detail.Fix(0.5f);
        var meadow = Frame();
        yield return new Figure("the fog in a step of a gallop over new ground", 0.3, MeasureFog());

        foreach (var area in Areas)
        {
            Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area));
            run.WaitForArea(area).Step(60);
            Maps.EditorClearFog();
            Maps.OpenMap(highlightWorldMap: false);
            run.StepUntil(() => Maps.IsOpen).Step(40).Picture($"map of {area}");
            yield return new Figure($"the map of {area} without fog against the meadow", MostTimesTheMeadow, Frame() / meadow, "x");
        }

        run.Tap(LocalizationEnum.HUD_OVERWORLD).StepUntil(() => !Maps.IsShowing).Step(40).Picture("map of the Lull");
        yield return new Figure("the map of the Lull against the meadow", MostTimesTheMeadow, Frame() / meadow, "x");
    }

    private static double MeasureFog()
    {
        var (player, steps) = (GameLevel.Instance!.Player!.Transform, 0);
        var home = player.Position;
        // The count of steps is not reset between rounds, so each round covers another 10 m (50 x
        // 0.2) instead of ground already found. Dividing by 50 gives one step.
        return Median(9, () =>
        {
            for (var step = 0; step < 50; step++)
            {
                player.Position = home + new Vector3(0, 0, ++steps * GallopPerStep);
                Maps.MapFogManager.UpdatePlayerPosition(forceUpdate: true);
            }
        }) / 50;
    }

    private static double Frame() => Median(30, () =>
    {
        StepLoop.Step();
        Display.Draw(1);
        Display.Show();
    });
}
