using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What a step of the meadow costs, with all that its spawners have placed, while a horse is being befriended.</summary>
public sealed class BefriendingBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea().Step(60);
        var horse = SceneLoader.FindAll<Horse>().First(horse => horse.IsWild);
        var apple = Assets.Get<AssetDBEntryAsset>("Windfall apple");
        Core.Get<UserManager>()!.LocalUser.Items.AddItem(apple);
        GameLevel.Instance!.Player!.Controller.TeleportTo(horse.Transform.Position + new Vector3(8, 0, 0));
        run.Do(BefriendingVerbs.Throw(apple));

        var step = Median(600, () => StepLoop.Step());
        yield return horse.Wild.IsPlayerBefriending
            ? new Figure("a step of the full meadow during befriending", 2, step)
            : throw new InvalidOperationException("The attempt ended before it was measured.");
    }
}
