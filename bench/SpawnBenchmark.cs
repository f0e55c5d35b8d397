/*
 * Raises the player to the highest Hooves level, unlocks the areas and takes the camera away, then
 * times two things. The first is dealing the plans through the spawn controller. The second is a
 * change to daytime, whose work may spread over many steps, so LongestStepOfDawn watches four
 * seconds of them and keeps the slowest.
 */
using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What dawn costs: all tables are dealt for the whole world, and the meadow is filled anew while nobody looks.</summary>
public sealed class SpawnBenchmark : Benchmark
{
    private const int Dawns = 9;
    private const int SecondsToSettle = 4;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea();
        var (level, time, user) = (GameLevel.Instance!.SceneObject, Core.Get<TimeManager>()!, Core.Get<UserManager>()!.LocalUser);
        var hooves = Assets.Get<Harmony>("Hooves");
        user.Harmonies.SetLevel(hooves, hooves.MaxLevel);
        Assets.AllOf<SceneAsset>().ToList().ForEach(scene => user.Areas.Unlock(scene));
        level.Get<CameraManager>()!.RenderingCamera!.Camera = null;

        var controller = level.Get<SpawnAreaController>()!;
        yield return new Figure("the plans of the whole world", 4, Median(50, () => controller.DistributeAllSpawns(false, false, true)));

        var longest = Enumerable.Range(0, Dawns).Select(_ => LongestStepOfDawn()).Order().ToArray();
        // The middle of nine sorted dawns, at index 4, so a single odd one does not decide.
        yield return new Figure("the longest step of a dawn", 16, longest[Dawns / 2]);

        double LongestStepOfDawn()
        {
            time.Setup(time.UtcNow().AddHours(2));
            // Taken before the event, so that what its handlers do at once counts into the first
            // step.
            var start = Stopwatch.GetTimestamp();
            EventManager<GameTimeOfDay.ChangedEvent>.Invoke(new(ToDayTime: true));
            var most = 0.0;
            for (var step = 0; step < SecondsToSettle * Clock.StepsPerSecond; step++)
            {
                StepLoop.Step();
                most = Math.Max(most, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                start = Stopwatch.GetTimestamp();
            }

            return most;
        }
    }
}
