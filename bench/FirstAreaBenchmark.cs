/*
 * Places forty horses around the player, sets each to grazing and lets them spread for a while
 * before it times a step. The skeletons are collected once after that, and reading their matrices
 * is part of the time, as nothing is drawn here.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What a step of the first area costs with a whole herd in it, all grazing and wandering.</summary>
public sealed class FirstAreaBenchmark : Benchmark
{
    private const int Animals = 40;
    private const int SecondsToSettle = 15;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" })
            .StepUntil(() => GameLevel.Instance?.Player is not null, mostSeconds: 60);
        var player = GameLevel.Instance!.Player!.Transform.Position;
        for (var index = 0; index < Animals; index++)
        {
            // Five distances alternate around the circle: animal 7 stands 16 away, at 63 degrees.
            var place = player + Vector3.Transform(new Vector3(0, 0, 6 + (index % 5 * 5)), Turn.Yaw(index * 360f / Animals));
            Herd.Add(index, place).FSM.SetState(HorseFSM.AIStates.TameGracing);
        }

        run.Step(SecondsToSettle * Clock.StepsPerSecond);
        var bodies = SceneLoader.FindAll<SkeletonPose>().ToArray();
        yield return new Figure($"a step of the first area with {Animals} animals, matrices included", 4, Median(600, () =>
        {
            StepLoop.Step();
            foreach (var body in bodies)
            {
                _ = body.Matrices;
            }
        }));
    }
}
