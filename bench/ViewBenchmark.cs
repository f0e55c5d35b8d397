/*
 * Puts the player into a stall with the back to the wall and times steps there, 30 to a sample,
 * divided back to the cost of one.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What it costs to keep the rider in sight where the camera has least room.</summary>
public sealed class ViewBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        // The player can still be missing at first, so the run waits for it before it is moved.
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Stable at Lastgate" })
            .StepUntil(() => GameLevel.Instance?.Player is not null, mostSeconds: 60)
            .Step(60);
        var player = GameLevel.Instance!.Player!;
        player.Controller.TeleportTo(new Vector3(1.4f, 1.2f, 5.2f));
        player.Transform.Rotation = Turn.Yaw(180);
        GameLevel.Instance.SceneObject.Get<CameraManager>()!.PlayerVirtualCamera!.ForgetPrevious();
        yield return new Figure("a step in a stall, with the back to the wall", 1, Median(60, () => run.Step(30)) / 30);
    }
}
