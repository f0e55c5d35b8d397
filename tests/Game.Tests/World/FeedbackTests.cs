/*
 * Checks two hints in the running game: the marker at the goal of a walk, and the sparks that
 * point from the player to an animal. Each test begins its own run in the meadow, gives the player
 * orders or raises events, steps the game and reads what is shown.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What shows the player where the way leads.</summary>
public class FeedbackTests
{
    [Fact]
    public void The_marker_lies_at_the_goal_until_the_walk_is_over_and_pulses_only_under_somebody()
    {
        using var run = Begin();
        // The marker starts switched off, so the search has to include inactive objects.
        var marker = SceneLoader.FindAll<SpriteRenderer>(inactiveToo: true).Single(sprite => sprite.SceneObject.Name == "Walk marker").SceneObject;
        Assert.False(marker.ActiveSelf);

        Rider.Controller.WalkToPosition(Beside(0, 4), out var goal);
        run.Step(12).Picture("marker on the ground");
        Assert.Equal((true, goal + new Vector3(0, 0.1f, 0), 1), (marker.ActiveSelf, marker.Transform.Position, marker.Transform.LocalScale.X));
        run.StepUntil(() => !marker.ActiveSelf, mostSeconds: 3, what: "arriving");

        // The second time too.
        foreach (var name in (string[])["Maud", "Ignace"])
        {
            Rider.NPCS.TalkToNPC(Villager(name), canWalk: true);
            run.Step(12);
            // The pulse is read twice: double size after 12 steps, back to normal after 30. The
            // second villager shows that it starts afresh with each walk.
            Assert.Equal(2, marker.Transform.LocalScale.X, 0.1f);
            run.Step(18);
            Assert.Equal(1, marker.Transform.LocalScale.X, 0.01f);
            Assert.True(marker.ActiveSelf);
            Rider.Controller.Stop();
            Assert.False(marker.ActiveSelf);
        }
    }

    [Fact]
    public void Sparks_point_at_an_animal_that_has_a_treat_when_the_player_stands_about_or_looks_away()
    {
        using var run = Begin();
        var sparks = Rider.SceneObject.GetInChildren<PlayerDirectionIndicator>()!.Get<ParticleSystem>()!;
        var horse = Factory.CreateWildHorse(NewHorse(), Beside(0, 12), Quaternion.Identity, HorseFSM.AIStates.Tame);
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: true, horse));
        Assert.False(ShowsAfter(120));

        horse.BaitController.SelectBait(Assets.Get<AssetDBEntryAsset>("Carrot"));
        horse.FSM.SetState(HorseFSM.AIStates.Tame);
        // The two calls run one after the other, so this means no sparks after 50 steps but sparks
        // after 70.
        Assert.Equal((false, true), (ShowsAfter(50), ShowsAfter(20)));
        Rider.Controller.WalkToPosition(horse.Transform.Position);
        Assert.False(ShowsAfter(20));
        Rider.Controller.WalkToPosition(Beside(-3, 0));
        Assert.True(ShowsAfter(45));
        run.Picture("sparks towards the animal");
        // A dot product of 0.98 allows about 11 degrees between the sparks and the way to the
        // animal; the upper limit leaves room for rounding.
        Assert.InRange(Vector3.Dot(sparks.Transform.Forward, VectorUtils.FlatDirection(Rider.Transform.Position, horse.Transform.Position)), 0.98f, 1.01f);

        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, horse));
        Assert.False(ShowsAfter(1));

        bool ShowsAfter(int steps)
        {
            run.Step(steps);
            return sparks.IsPlaying;
        }
    }
}
