/*
 * Checks small animals in the wild and in the yard: thieves that go for a thrown treat, a fox that
 * strolls and flees, and a hen that is kept to her yard. The thief test fixes the random draw,
 * throws a treat for a waiting cob and compares the events raised with what cob and thief then do.
 * The other two teleport the player next to the animal and wait for it to get away.
 */
using static Bramblemane.Game.BefriendingVerbs;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;
using Results = Bramblemane.Game.World.TreatThiefEvent.Results;

namespace Bramblemane.Game.Tests;

public class CritterTests
{
    /// <summary>
    /// The draw alone does not decide: with "Miss" the magpie still takes a stale bun but misses a
    /// hazelnut.
    /// </summary>
    [Theory]
    [InlineData("Magpie in wait", "Stale bun", "Miss", Results.Success)]
    [InlineData("Squirrel in wait", "Hazelnut", "Hazelnut", Results.Success)]
    [InlineData("Magpie in wait", "Hazelnut", "Miss", Results.Miss)]
    [InlineData("Squirrel in wait", "Hazelnut", "Nothing", Results.Ignore)]
    [InlineData("Hunting gander", "Carrot", "Carrot", Results.Success)]
    [InlineData("Hunting gander", "Onion tart", "Onion tart", Results.Ignore)]
    public void A_thief_takes_misses_or_ignores_a_treat_and_tries_only_once(string kind, string food, string draw, Results expected)
    {
        using var run = Enter();
        // Starts listening before the thief exists. The expected text depends on the kind, since
        // only the gander counts as roaming.
        using var ears = new Ears($"TreatThief On{expected}, ThiefType: {(kind == "Hunting gander" ? "Roaming" : "Static")}");
        // With a single entry to draw from, the outcome is certain.
        Assets.Get<TweaktableAsset>("Chances in the wild").TreatThivesPreferences = [new() { Asset = Item(draw), Weight = 100 }];
        var results = new List<Results>();
        Rider.Listen<World.TreatThiefEvent>(stolen => results.Add(stolen.Result));
        // The cob is the one the treat is meant for: it eats unless the thief succeeds.
        var (bait, treat) = (Meet("Lull Cob", ahead: 9).Wild.BaitController, Carry(food));
        run.Do(LookForTreats()).Step(90);
        var thief = Assets.Get<Template>(kind).Instantiate(Beside(2, 5), Quaternion.Identity);
        run.Tap(treat.HumanName).Step(35).Picture($"{kind} and {food}").Step(150);

        Assert.Equal([expected], results);
        Assert.Empty(ears.Unheard);
        Assert.Equal(expected != Results.Success, bait.IsEatingBait);
        if (food == "Onion tart")
        {
            Assert.True(Vector3.Distance(thief.Transform.Position, Rider.Transform.Position) > 10);
        }
        else if (expected == Results.Success)
        {
            // A second treat must add an Ignore to the first Success, which shows that the thief
            // does not steal again.
            run.Do(Throw(treat)).Step(120);
            Assert.Equal([expected, Results.Ignore], results);
        }
    }

    [Fact]
    public void A_free_critter_strolls_and_flees_as_far_as_it_must()
    {
        using var run = Enter();
        var fox = (Critter)Meet("Chalk fox", ahead: 20);
        var start = fox.Transform.Position;
        // Waits until the fox has moved by itself, so that the flight below interrupts a stroll.
        run.StepUntil(() => Vector3.Distance(start, fox.Transform.Position) > 1);
        Rider.Controller.TeleportTo(fox.Transform.Position + Vector3.UnitX);
        run.Step(3);
        Assert.Equal(CritterController.CritterAIStates.Fleeing, fox.CritterController.CurrentAIState);

        run.StepUntil(() => fox.CritterController.CurrentAIState == CritterController.CritterAIStates.Idle, 3);
        Assert.True(Vector3.Distance(Rider.Transform.Position, fox.Transform.Position) > 2.4f);
    }

    [Fact]
    public void A_hen_keeps_to_her_yard_wherever_its_middle_lies_and_runs_from_the_player()
    {
        using var run = Enter();
        var hen = SceneLoader.FindAll<AICritter>().First();
        var yard = hen.Transform.Parent!.SceneObject.GetInChildren<BoxCollider>()!;
        // Moves the middle of the collider away from its transform, so targets chosen around the
        // transform would fall outside.
        yard.Center += new Vector3(2, 0, 0);
        run.Step(900);
        // The nearest point of the box to a place inside it is that place itself, so a distance of
        // almost 0 means inside. Fifty targets are drawn, as one could lie inside by luck.
        Assert.All(Enumerable.Range(0, 50).Select(_ => hen.AcquireTarget()), place => Assert.True(Vector3.Distance(yard.Nearest(place), place) < 0.01f));

        Rider.Controller.TeleportTo(hen.Transform.Position + Vector3.UnitX);
        run.StepUntil(() => hen.DistanceToPlayer() > 2, 2).Picture("hens");
    }
}
