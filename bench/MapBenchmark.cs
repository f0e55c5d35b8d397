using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What finding new ground costs a galloping rider, and how a picture of either map compares with one of the meadow.</summary>
public sealed class MapBenchmark : Benchmark
{
    private const float MostTimesTheMeadow = 1.2f;
    private const float GallopPerStep = 0.2f;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea().Step(60);
        Detail.Fix(0.5f);
        var maps = GameLevel.Instance!.Get<LevelMapManager>()!;
        var meadow = Frame();

        var (player, steps) = (GameLevel.Instance.Player!.Transform, 0);
        var home = player.Position;
        yield return new Figure("the fog in a step of a gallop over new ground", 0.3, Median(9, () =>
        {
            for (var step = 0; step < 50; step++)
            {
                player.Position = home + new Vector3(0, 0, ++steps * GallopPerStep);
                maps.MapFogManager.UpdatePlayerPosition(forceUpdate: true);
            }
        }) / 50);

        player.Position = home;
        maps.EditorClearFog();
        maps.OpenMap(highlightWorldMap: false);
        run.StepUntil(() => maps.IsOpen).Step(40);
        yield return new Figure("a picture of the meadow's map without fog", meadow * MostTimesTheMeadow, Frame());

        run.Tap(LocalizationEnum.HUD_OVERWORLD).StepUntil(() => !maps.IsShowing).Step(40);
        yield return new Figure("a picture of the map of the Lull", meadow * MostTimesTheMeadow, Frame());
    }

    private static double Frame() => Median(30, () =>
    {
        StepLoop.Step();
        Display.Draw(1);
        Display.Show();
    });
}
