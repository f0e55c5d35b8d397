/*
 * Steps a running level and checks where the floating sidekick Pappus is and whether he is shown.
 * Two tests find his figure by the path "distance/sway" and measure it against the player or the
 * horse; the third switches a villager on and off. Readings follow a number of steps, so that he
 * has had time to react.
 */
namespace Bramblemane.Game.Tests;

public class SidekickTests
{
    [Fact]
    public void Pappus_floats_ahead_of_who_stands_and_behind_who_walks()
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

        // Signed yaw from the player's view to the figure, height left out: 0 is straight ahead,
        // 180 behind. After the walk the absolute value is taken, because the sign can flip near
        // 180.
        float Side() => Turn.Difference(
            Turn.YawOf(player.Transform.Forward), Turn.YawOf((figure.Parent!.Position - player.Transform.Position).Flattened()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pappus_floats_over_the_own_horse_and_never_inside(bool isMounted)
    {
        using var run = Meadow.Begin();
        var horse = Meadow.OwnHorse.Transform;
        if (isMounted)
        {
            Meadow.MountIfAllowed(run);
        }
        else
        {
            // On foot the rider stands 0.9 beside the horse, facing as it does, and the same
            // height must hold as from the saddle.
            Meadow.Rider.Controller.TeleportTo(horse.ToWorld(new Vector3(-0.9f, 0, 0)));
            Meadow.Rider.Transform.Rotation = horse.Rotation;
        }

        run.Step(180);
        var figure = GameLevel.Instance!.Get<SidekickManager>()!.SidekickController!.Transform.Find("distance/sway")!;
        Assert.InRange(horse.ToLocal(figure.Position).Y, 2.3f, 2.7f);
    }

    [Fact]
    public void Pappus_keeps_away_from_the_tailor_while_she_is_there_and_stays_away_when_he_was_sent()
    {
        using var run = Meadow.Begin("Wornstone");
        var (pappus, tailor) = (GameLevel.Instance!.Get<SidekickManager>()!.SidekickController!, Meadow.Villager("Perpetua"));
        run.GoTo(tailor, near: 2).Step(60);
        Assert.False(pappus.IsShown);
        ShowTailor(false);
        Assert.True(pappus.IsShown);

        // Hidden by a call, not by the tailor, so her leaving must not bring him back.
        pappus.Hide(instant: true);
        ShowTailor(true);
        ShowTailor(false);
        Assert.False(pappus.IsShown);

        void ShowTailor(bool isThere)
        {
            tailor.ActiveSelf = isThere;
            run.Step(5);
        }
    }
}
