/*
 * Checks that somebody at work breaks off for a talk and takes the work up again, and that the
 * player finds a way round whatever stands before a person. Both tests start in a named area, move
 * the player by teleport and then use the same talk calls as the game.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What people do with their hands, and when they stop.</summary>
public class HandiworkTests
{
    [Fact]
    public void The_smith_leaves_her_anvil_for_a_talk_and_turns_back_to_it()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wornstone" }).WaitForArea();
        var mina = SceneLoader.FindAll<Handiwork>().Single(person => person.SceneObject.Name == "Mina");
        var figure = mina.SceneObject.GetInChildren<Animator>()!;
        var player = GameLevel.Instance!.Player!;
        // Taken before anybody talks to her, since this is the direction she has to come back to.
        var toAnvil = figure.Transform.Forward;
        // Six metres off and 70 degrees aside from the anvil, so that facing the player and facing
        // the anvil cannot be mistaken for each other.
        var watchingPlace = mina.Transform.Position + (Vector3.Transform(toAnvil, Turn.Yaw(-70)) * 6);

        player.Controller.TeleportTo(watchingPlace);
        run.Step(120).Picture("at work");
        Assert.True(figure.IsIn("Work"));
        Assert.InRange(Vector3.Dot(figure.Transform.Forward, toAnvil), 0.99f, 1.01f);

        run.TalkTo("Mina").Step(90).Picture("in a talk");
        Assert.False(figure.IsIn("Work"));
        Assert.InRange(Vector3.Dot(figure.Transform.Forward, VectorUtils.FlatDirection(mina.Transform.Position, player.Transform.Position)), 0.99f, 1.01f);

        run.Answer(LocalizationEnum.MINA_ASK_1).Answer(LocalizationEnum.TALK_BYE);
        player.Controller.TeleportTo(watchingPlace);
        // The work may begin before the turn is over, hence 30 more steps before the direction is
        // read; 0.99 allows about 8 degrees.
        run.StepUntil(() => figure.IsIn("Work"), mostSeconds: 3).Step(30);
        Assert.InRange(Vector3.Dot(figure.Transform.Forward, toAnvil), 0.99f, 1.01f);
    }

    [Theory]
    [InlineData("Lastgate", "Joss", 3)]
    [InlineData("Wetfoot Meadow", "Maud", -3)]
    public void A_click_from_behind_a_bench_or_a_stile_leads_round_it(string area, string name, float ahead)
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = area }).WaitForArea();
        var person = Verbs.Find(name)!;
        var player = GameLevel.Instance!.Player!;
        var hasTalked = false;
        // Subscribed before the order to talk, so that the event cannot be missed, and once true
        // the flag stays true whoever else is talked to.
        using var listener = new Listener<Player.TalkedToNPCEvent>(talked => hasTalked |= talked.NPC == person);

        // A negative distance puts the player behind the person instead of in front.
        player.Controller.TeleportTo(person.Transform.Position + (person.GetInChildren<Animator>()!.Transform.Forward * ahead));
        player.NPCS.TalkToNPC(person, canWalk: true);
        run.StepUntil(() => hasTalked, what: $"the talk with {name}");
    }
}
