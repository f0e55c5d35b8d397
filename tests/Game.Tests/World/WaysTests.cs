/*
 * Checks that areas hang together: signposts lead where they say, neighbours answer, and nobody
 * gets stuck. Some tests ride and talk as a player would, stepping the run. Others ask Navigation
 * for paths, which is quicker and lets them try many pairs of start and goal. A path found there
 * may end short of its goal, so its last corner is compared with the place that was wanted.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Whoever follows a signpost arrives, and finds a way on from there.</summary>
public class WaysTests
{
    private const float Reach = 1;

    /// <summary>So far beyond its area the ground still carries.</summary>
    private const float Verge = 7.5f;

    [Fact]
    public void A_neighbour_turns_to_whoever_comes_near_and_has_two_answers()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wornstone" });
        run.WaitForArea();
        var kit = SceneLoader.FindAll<ActorBehaviour>().First(actor => actor.Actor!.Name == "Kit").Transform;
        var player = GameLevel.Instance!.Player!;
        player.Controller.TeleportTo(kit.Position + new Vector3(2, 0, -2));
        run.Step(60);
        // Both directions have length one, so 0.99 means turned to within about 8 degrees, and
        // 1.01 leaves room for rounding.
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
        // Going back to 13.3 after 7 makes sure that the waving starts again and is not over for
        // good once the rider has been near.
        foreach (var (metres, isWavedAt) in ((float, bool)[])[(13.3f, true), (7, false), (13.3f, true), (20, false)])
        {
            Meadow.Rider.Controller.TeleportTo(maud.Transform.Position + new Vector3(0, 0, -metres));
            run.Step(300);
            // Drops what was counted while the neighbour changed over, so that only the 300
            // settled steps below decide.
            waves = 0;
            run.Step(300);
            Assert.Equal(isWavedAt, waves > 0);
        }
    }

    [Fact]
    public void Every_way_between_the_places_can_be_ridden_in_both_directions()
    {
        // Has to use each signpost once. Wornstone to Wetfoot Meadow comes twice, for instance,
        // and so needs two signposts; a new signpost in these areas needs a further stage here.
        string[] journey =
        [
            "Low Tidings", "Wornstone", "Wetfoot Meadow", "Wornstone", "Lastgate", "Wetfoot Meadow", "Lastgate", "Wornstone", "Wetfoot Meadow", "Mutterwood",
            "The Withers", "Upper Hum", "The Withers", "The Ear", "The Withers", "Mutterwood", "Wetfoot Meadow", "Wornstone",
        ];
        using var run = Meadow.Begin("Wornstone");
        var (seen, ridden) = (new HashSet<string>(), new HashSet<string>());
        foreach (var next in journey)
        {
            var signposts = SceneLoader.FindAll<Signpost>().Select(sign => sign.Get<NPCAgentFlowGraph>()).OfType<NPCAgentFlowGraph>().ToArray();
            seen.UnionWith(signposts.Select(NameOf));
            // Add is false for a signpost already used, so First takes the next unused one to that
            // area and enters it in the same go. It throws if none is left.
            var signpost = signposts.Where(flow => flow.Graph!.Nodes.OfType<AreaNode>().Any(way => way.Scene.Read()?.Name == next))
                .First(flow => ridden.Add(NameOf(flow)));
            Meadow.MountIfAllowed(run).TalkTo(signpost.SceneObject).Step(30).Tap(LocalizationEnum.SIGN_GO).WaitForArea(next).Step(30);
            // Nobody rides in The Ear, so the rider has to be put on the horse again before the
            // next stage.
            Assert.Equal(next != "The Ear", Meadow.Rider.Horse.IsMounted);
        }

        // Compares the signposts met on the way with those followed; one that was passed but never
        // used fails here.
        Assert.Equal(seen, ridden);

        // The name of the area is part of it, as signposts in two areas may be named alike. It
        // must be asked for while that area is the active one.
        static string NameOf(NPCAgentFlowGraph signpost) => $"{SceneLoader.Active.Name}: {signpost.SceneObject.Name}";
    }

    [Fact]
    public void The_mouth_of_the_cave_asks_once_whoever_clicks_on_it_or_rides_in()
    {
        using var run = Meadow.MountIfAllowed(Meadow.Begin("The Withers"));
        var mouth = Verbs.Find("way into The Ear")!;
        run.GoTo(mouth, near: 9).Step(60).TapOn(mouth, height: 2).StepUntil(IsAsked).Step(60).Tap(LocalizationEnum.SIGN_STAY).Step(10);
        // Staying closes the question, and standing on near the mouth does not bring it back.
        Assert.False(IsAsked());

        run.StepUntil(() =>
        {
            // Called before each step by the wait, so the rider keeps heading into the mouth until
            // the question appears.
            Meadow.Rider.Controller.WalkDirection(-mouth.Transform.Forward);
            return IsAsked();
        });
        run.Step(60).Picture("mouth").Tap(LocalizationEnum.SIGN_GO).WaitForArea("The Ear");

        static bool IsAsked() => SceneLoader.FindAll<QuestionWindow>().Any();
    }

    [Theory]
    [MemberData(nameof(Meadow.OpenAreas), MemberType = typeof(Meadow))]
    public void Nobody_who_rides_at_edges_water_and_walls_leaves_the_land_or_is_caught_in_it(string area)
    {
        using var run = Meadow.MountIfAllowed(Meadow.Begin(area));
        var (rider, land, random) = (Meadow.Rider, Terrain.Current!, new Random(GameRun.FirstSeed));
        // The radius of whoever does the moving, horse or player, goes into the path searches,
        // since a gap wide enough for one may be too narrow for the other.
        var (home, radius) = (rider.Transform.Position, (rider.Horse.MountedHorse?.SceneObject ?? rider.SceneObject).Get<NavigationAgent>()!.Radius);
        // Goals lie up to 15 metres outside the landscape, while the check below allows 7.5. For a
        // landscape 100 across, half is 65 and the rider must stay within 57.5.
        var half = (land.Landscape!.Size / 2) + new Vector2(2 * Verge);
        // Twelve points 400 out, set like the hours on a clock and pulled in to that rectangle.
        // With half at 65, (0, 400) becomes (0, 65), while slanting ones end up in a corner.
        var beyond = Enumerable.Range(0, 12).Select(hour => Vector2.Transform(Vector2.UnitY * 400, Matrix3x2.CreateRotation(hour * MathF.Tau / 12)))
            .Select(far => SightsTests.OnGround(Vector2.Clamp(far, -half, half)));
        // Keeps random places without walkable ground within 0.3. The search is lazy and stops as
        // soon as the loop below has its 24.
        var unwalkable = Enumerable.Range(0, 5000)
            .Select(_ => SightsTests.OnGround(land.Area.Min + (new Vector2(random.NextSingle(), random.NextSingle()) * land.Landscape!.Size)))
            .Where(place => !Navigation.TryFindNearest(place, 0.3f, out var _, radius: radius));
        var corners = new List<Vector3>();
        foreach (var goal in beyond.Concat(unwalkable.Take(24)))
        {
            Navigation.TryFindNearest(goal, 80, out var nearest, radius: radius);
            Navigation.FindPath(home, nearest, corners, radius: radius);
            // Starts from the last corner of a path from home, so the rider is set down where one
            // could really have ridden, and is then pushed at the goal from there.
            rider.Controller.TeleportTo(corners[^1]);
            var direction = (goal - corners[^1]).Flattened().NormalizedOrZero();
            for (var step = 0; step < 120; step++)
            {
                rider.Controller.WalkDirection(direction);
                run.Step();
            }

            var place = rider.Transform.Position;
            Assert.True(MathF.Abs(place.X) < half.X - Verge && MathF.Abs(place.Z) < half.Y - Verge, $"Left the land at {place}.");
            // Feet may be at most 0.3 below the ground, and the water at most 0.6 above them.
            Assert.True(place.Y > land.HeightAt(place.X, place.Z) - 0.3f && !(land.WaterAt(place.X, place.Z) > place.Y + 0.6f), $"Sunk at {place}.");

            // Getting off must not put anybody behind a wall, nor getting on a horse into a gap.
            if (rider.Horse.IsMounted)
            {
                // On foot the way home is asked for without the radius of the horse. The rider
                // then mounts again, so the check at the end of the round covers the place where
                // the horse stands by then.
                rider.Horse.Dismount();
                run.Step(100);
                Assert.True(Navigation.CanReach(rider.Transform.Position, home), $"Caught on foot at {rider.Transform.Position}.");
                Meadow.MountIfAllowed(run);
            }

            rider.Controller.WalkToPosition(home);
            // Having come 6 metres from the place, or within 2 of home, is proof enough that one
            // gets free; the whole way is left to the path search below.
            run.StepUntil(
                () => Vector3.Distance(rider.Transform.Position, place) > 6 || Vector3.Distance(rider.Transform.Position, home) < 2,
                mostSeconds: 8,
                $"a way out of {place}");
            Assert.True(Navigation.CanReach(rider.Transform.Position, home, radius: radius), $"Caught at {place}.");
        }
    }

    [Theory]
    [MemberData(nameof(Meadow.OpenAreas), MemberType = typeof(Meadow))]
    [InlineData("Stable at Lastgate")]
    [InlineData("Kitchen at Lastgate")]
    public void From_every_place_of_arrival_all_signposts_neighbours_and_gates_can_be_reached(string area)
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = area });
        var scene = Assets.Get<SceneAsset>(area);
        run.WaitForArea();

        var arrivals = SceneLoader.FindAll<WorldPoint>().ToArray();
        // Gathers from all graphs the arrival points named by ways into this area, leaving out
        // ways that name none.
        var expected = Assets.AllOf<FlowGraph>()
            .SelectMany(graph => graph.Nodes.OfType<AreaNode>())
            .Where(way => way.Scene.Read() == scene && way.Spawn.Read() is not null)
            .Select(way => way.Spawn.Read())
            .Distinct();
        // Strict, so it holds in both directions: each named point exists here, and no point
        // stands here that no way leads to.
        Assert.Equivalent(expected, arrivals.Select(point => point.Identifier), strict: true);

        Assert.All(SceneLoader.FindAll<Signpost>().Where(sign => sign.Get<NPCAgentFlowGraph>() is not null), sign =>
        {
            // An arrival point looks into the area, so its reversed forward is the way out. The
            // right side of the sign must point within 60 degrees of it, which is a dot product of
            // 0.5.
            var wayOut = -arrivals.MinBy(arrival => Vector3.Distance(arrival.Transform.Position, sign.Transform.Position))!.Transform.Forward;
            Assert.InRange(Vector3.Dot(sign.Transform.Right, wayOut), 0.5f, 1.01f);
        });

        var corners = new List<Vector3>();
        // Gets off first, since player and horse are sent as two walkers of their own below.
        Meadow.Rider.Horse.Dismount();
        // OfType drops the missing horse in areas that have none, which leaves the player alone to
        // be tested.
        var walkers = new MoverBehaviour?[] { Meadow.Rider.Get<PlayerMover>(), GameLevel.Instance!.ActiveHorse?.Mover }.OfType<MoverBehaviour>().ToArray();
        foreach (var (agent, arrival, walker) in
            from agent in SceneLoader.FindAll<NPCAgentFlowGraph>() from arrival in arrivals from walker in walkers select (agent, arrival, walker))
        {
            // Both calls hand back the place that was really found on the ground, and these are
            // what the path search is given, not the positions asked for.
            walker.TeleportTo(arrival.Transform.Position, out var start);
            walker.WalkToSceneObject(agent.SceneObject, out var place);
            var reach = NPCAgentUtils.CalcMinDistanceBetween(walker.SceneObject, agent.SceneObject);
            // Two things must hold: the goal lies near enough to the agent, measured level, and it
            // can be reached by a body as wide as this walker.
            Assert.True(
                (agent.Transform.Position - place).Flattened().Length() <= reach
                && Navigation.CanReach(start, place, radius: walker.Require<NavigationAgent>().Radius),
                $"{walker.SceneObject} from {arrival} does not get to {agent}.");
        }

        // Every spawn position, and the far side of every gate but thorns: whoever has leapt must find a way back.
        var gates = SceneLoader.FindAll<SpawnPosition>().Select(position => position.Transform).Concat(Landings());
        foreach (var gate in gates)
        {
            Navigation.FindPath(arrivals[0].Transform.Position, gate.Position, corners);
            // A search that finds nothing leaves no corners, hence the count is asked first;
            // otherwise the path must end within 2 metres of the place.
            Assert.True(corners.Count > 0 && (corners[^1] - gate.Position).Flattened().Length() < 2 * Reach, $"Nobody gets to {gate} at {gate.Position}.");
        }

        // Also finds landings that are switched off at the moment, and skips those whose parent is
        // a thorn challenge.
        static IEnumerable<Transform> Landings() => SceneLoader.FindAll<StandsOnGround>(inactiveToo: true)
            .Where(spot => spot.SceneObject.Name == "prize lands" && spot.Transform.Parent!.SceneObject.Get<ThornChallenge>() is null)
            .Select(spot => spot.Transform);
    }
}
