namespace Bramblemane.Game.Tests;

public class SidekickTests
{
    [Fact]
    public void Pappus_floats_ahead_of_who_stands_and_behind_who_walks_and_withdraws_from_company()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" })
            .StepUntil(() => GameLevel.Instance?.Player is not null, mostSeconds: 60)
            .Step(150);
        var player = GameLevel.Instance!.Player!;
        var figure = GameLevel.Instance.SceneObject.Get<SidekickManager>()!.SidekickController!.Transform.Find("distance/sway")!;
        Assert.InRange(Side(), 40, 50);

        for (var step = 0; step < 120; step++)
        {
            player.Controller.WalkDirection(player.Transform.Forward);
            run.Step();
        }

        Assert.InRange(Math.Abs(Side()), 160, 180);
        EventManager<Player.CloseToNPCToggleEvent>.Invoke(new(NPCInTrigger: true));
        run.Step(60);
        Assert.False(figure.SceneObject.IsActive);
        EventManager<Player.CloseToNPCToggleEvent>.Invoke(new(NPCInTrigger: false));
        run.Step(60);
        Assert.True(figure.SceneObject.IsActive);

        float Side() => Turn.Difference(
            Turn.YawOf(player.Transform.Forward), Turn.YawOf((figure.Parent!.Position - player.Transform.Position).Flattened()));
    }
}
