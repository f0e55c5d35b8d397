namespace Bramblemane.Game.Tests;

public class AgentTests
{
    [Fact]
    public void Reach_counts_both_widths_and_height_only_beyond_the_other()
    {
        using var run = GameRun.OfEmptyScene();
        var (one, other) = (Box(new Vector3(0, 0, 0)), Box(new Vector3(1.15f, 0, 0)));
        Assert.Equal(1.15f, NPCAgentUtils.CalcMinDistanceBetween(one, other), 4);
        Assert.True(NPCAgentUtils.InRangeToTalkTo(one, other));

        one.Transform.Position = new Vector3(0, 0.45f, 0);
        Assert.True(NPCAgentUtils.InRangeToTalkTo(one, other));
        one.Transform.Position = new Vector3(0, 0.55f, 0);
        Assert.False(NPCAgentUtils.InRangeToTalkTo(one, other));

        one.Add(new NavigationAgent { Radius = 0.3f, StoppingDistance = 0.2f });
        Assert.Equal(0.7f, NPCAgentUtils.CalcWidth(one), 4);
    }

    [Fact]
    public void A_find_is_given_once_even_to_those_who_ask_again_while_they_get_it()
    {
        using var run = GameRun.OfEmptyScene();
        var (lying, given) = (SceneObject.Create("apple"), 0);
        var pickup = lying.Add<NPCAgentPickupItem>();
        pickup.Setup([], canClickToCollect: true, softCurrencyToGive: 0, objectsToDestroy: [lying]);
        pickup.OnPickedUp += () =>
        {
            given++;
            pickup.Activate();
        };
        pickup.Activate();
        pickup.Activate();
        Assert.Equal((1, false), (given, pickup.CanActivate));
        run.Step();
        Assert.False(lying.IsAlive());
    }

    private static SceneObject Box(Vector3 place)
    {
        var box = SceneObject.Create("box");
        box.Transform.Position = place;
        box.Add<BoxCollider>();
        return box;
    }
}
