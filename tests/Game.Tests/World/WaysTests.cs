namespace Bramblemane.Game.Tests;

/// <summary>Whoever follows a signpost arrives, and finds a way on from there.</summary>
public class WaysTests
{
    private const float Reach = 1;

    [Fact]
    public void A_neighbour_turns_to_whoever_comes_near_and_has_two_answers()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wornstone" });
        run.WaitForArea();
        var kit = SceneLoader.FindAll<ActorBehaviour>().First(actor => actor.Actor!.Name == "Kit").Transform;
        var player = GameLevel.Instance!.Player!;
        player.Controller.TeleportTo(kit.Position + new Vector3(2, 0, -2));
        run.Step(60);
        Assert.InRange(Vector3.Dot(kit.Forward, VectorUtils.FlatDirection(kit.Position, player.Transform.Position)), 0.99f, 1.01f);

        player.NPCS.TalkToNPC(kit.SceneObject, canWalk: true);
        run.Answer(LocalizationEnum.KIT_ASK_2).Answer(LocalizationEnum.TALK_MORE).Answer(LocalizationEnum.KIT_ASK_1).Answer(LocalizationEnum.TALK_BYE);
        Assert.True(Meadow.Screens.IsScreenFree);
    }

    [Fact]
    public void A_neighbour_waves_until_the_rider_comes_near_or_leaves()
    {
        using var run = Meadow.Begin();
        var (maud, waves) = (Meadow.Villager("Maud"), 0);
        using var listener = new Listener<Animations.ChangedEvent>(changed => waves += changed.SceneObject == maud ? 1 : 0);
        foreach (var (metres, isWavedAt) in ((float, bool)[])[(7, true), (3, false), (7, true), (20, false)])
        {
            Meadow.Rider.Controller.TeleportTo(maud.Transform.Position + new Vector3(metres, 0, 0));
            run.Step(300);
            waves = 0;
            run.Step(300);
            Assert.Equal(isWavedAt, waves > 0);
        }
    }

    [Fact]
    public void The_Saltway_leads_to_every_place_and_back()
    {
        string[] journey =
        [
            "Low Tidings", "Wornstone", "Wetfoot Meadow", "Mutterwood", "The Withers", "Upper Hum", "The Withers", "The Ear", "The Withers", "Mutterwood",
            "Wetfoot Meadow",
        ];
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wornstone" }).WaitForArea();
        foreach (var next in journey)
        {
            var player = GameLevel.Instance!.Player!;
            var signpost = SceneLoader.FindAll<NPCAgentFlowGraph>()
                .First(flow => flow.Graph!.Nodes.OfType<AreaNode>().Any(way => way.Scene.Read()?.Name == next)).SceneObject;
            player.Controller.WalkToPosition(signpost.Transform.Position);
            run.StepUntil(() => Vector3.Distance(player.Transform.Position, signpost.Transform.Position) < 3, mostSeconds: 240, what: $"the way to {next}");
            run.TalkTo(signpost).Step(30).Tap(LocalizationEnum.SIGN_GO).WaitForArea(next).Step(30);
            Assert.Equal(next == "The Withers", GameLevel.Instance!.Player!.Horse.IsMounted);
        }
    }

    [Theory]
    [InlineData("Wetfoot Meadow")]
    [InlineData("Wornstone")]
    [InlineData("Stable at Lastgate")]
    [InlineData("Mutterwood")]
    [InlineData("Low Tidings")]
    [InlineData("The Withers")]
    [InlineData("Upper Hum")]
    [InlineData("The Ear")]
    [InlineData("Lastgate")]
    [InlineData("Kitchen at Lastgate")]
    public void From_every_place_of_arrival_all_signposts_neighbours_and_gates_can_be_reached(string area)
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = area });
        var scene = Assets.Get<SceneAsset>(area);
        run.WaitForArea();

        var arrivals = SceneLoader.FindAll<WorldPoint>().ToArray();
        var expected = Assets.AllOf<FlowGraph>()
            .SelectMany(graph => graph.Nodes.OfType<AreaNode>())
            .Where(way => way.Scene.Read() == scene && way.Spawn.Read() is not null)
            .Select(way => way.Spawn.Read())
            .Distinct();
        Assert.Equivalent(expected, arrivals.Select(point => point.Identifier), strict: true);

        var corners = new List<Vector3>();
        foreach (var agent in SceneLoader.FindAll<NPCAgentFlowGraph>())
        {
            foreach (var arrival in arrivals)
            {
                Navigation.FindPath(arrival.Transform.Position, agent.Transform.Position, corners);
                Assert.True(
                    corners.Count > 0 && Vector3.Distance(corners[^1], agent.Transform.Position) < Reach,
                    $"Nobody gets from {arrival} to {agent}.");
            }
        }

        // Every spawn position, and the far side of every gate but thorns: whoever has leapt must find a way back.
        var gates = SceneLoader.FindAll<SpawnPosition>().Select(position => position.Transform).Concat(Landings());
        foreach (var gate in gates)
        {
            Navigation.FindPath(arrivals[0].Transform.Position, gate.Position, corners);
            Assert.True(corners.Count > 0 && (corners[^1] - gate.Position).Flattened().Length() < 2 * Reach, $"Nobody gets to {gate} at {gate.Position}.");
        }

        static IEnumerable<Transform> Landings() => SceneLoader.FindAll<StandsOnGround>(inactiveToo: true)
            .Where(spot => spot.SceneObject.Name == "prize lands" && spot.Transform.Parent!.SceneObject.Get<ThornChallenge>() is null)
            .Select(spot => spot.Transform);
    }
}
