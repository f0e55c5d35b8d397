namespace Bramblemane.Engine.Tests;

public class NavigationAgentTests
{
    [Fact]
    public void An_agent_arrives_stands_and_has_no_path_any_more()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow((x, _) => x * 0.2f);
        NavigationTests.Box("wall", new Vector3(20, 4, 20), new Vector3(0.4f, 6, 12));
        var agent = Agent(new Vector3(10, 2, 20));
        run.Step();
        Assert.Equal(agent.Transform.Position, agent.Destination);

        var target = new Vector3(30, 6, 20);
        Assert.True(agent.SetDestination(target));
        Assert.True(agent.HasPath);
        Assert.Equal(target, agent.Destination);
        var fastest = 0f;
        run.StepUntil(() =>
        {
            fastest = MathF.Max(fastest, agent.Velocity.Length());
            return !agent.HasPath;
        });

        Assert.Equal(agent.Speed, fastest, 0.01f);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        Assert.Equal(0, agent.RemainingDistance);
        Assert.Equal(agent.Transform.Position, agent.Destination);
        Assert.True(Vector3.Distance(target, agent.Transform.Position) < 0.08f, $"{agent.Transform.Position}");
    }

    [Theory]
    [InlineData(20.2f, 27)]
    [InlineData(19.4f, 27)]
    [InlineData(21, 26.8f)]
    public void Somebody_who_stands_at_a_corner_is_walked_round(float x, float z)
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        NavigationTests.Box("wall", new Vector3(20, 1, 20), new Vector3(0.4f, 4, 12));
        var (agent, other) = (Agent(new Vector3(17, 0, 22)), Agent(new Vector3(x, 0, z)));
        (agent.Radius, other.AvoidancePriority) = (0.7f, 5);
        run.Step();
        var (target, place) = (new Vector3(23, 0, 21), other.Transform.Position);
        agent.SetDestination(target);
        run.StepUntil(() => !agent.HasPath);
        Assert.InRange(Vector3.Distance(target, agent.Transform.Position), 0, 0.2f);
        Assert.Equal(place, other.Transform.Position);
    }

    [Fact]
    public void What_cannot_be_reached_is_approached_and_then_counts_as_reached()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow((x, z) => Vector2.Distance(new(x, z), new(30, 20)) < 5 ? 10 : 0);
        var agent = Agent(new Vector3(10, 0, 20));
        Assert.True(agent.SetDestination(new Vector3(30, 10, 20)));
        run.StepUntil(() => !agent.HasPath);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        Assert.Equal(0, agent.Transform.Position.Y);
        Assert.InRange(Vector3.Distance(new Vector3(30, 0, 20), agent.Transform.Position), 5, 6.5f);
    }

    [Fact]
    public void Only_an_enabled_agent_on_the_mesh_takes_orders()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var agent = Agent(new Vector3(10, 0, 10));
        var target = new Vector3(20, 0, 10);
        agent.SetDestination(target);
        run.Step(30);

        agent.Enabled = false;
        Assert.False(agent.SetDestination(target));
        Assert.Equal((false, Vector3.Zero), (agent.HasPath, agent.Velocity));
        agent.Transform.Position = new Vector3(15, 6, 43);
        run.Step(10);
        Assert.Equal(new Vector3(15, 6, 43), agent.Transform.Position);

        agent.Enabled = true;
        run.Step();
        Assert.True(agent.IsOnMesh);
        Assert.InRange(agent.Transform.Position.Z, 39, 40);
        Assert.Equal(0, agent.Transform.Position.Y);

        agent.Transform.Position = new Vector3(500, 0, 0);
        run.Step();
        Assert.False(agent.IsOnMesh);
        Assert.False(agent.SetDestination(target));
        Assert.True(agent.Warp(new Vector3(5, 1, 5)));
        Assert.Equal(new Vector3(5, 0, 5), agent.Transform.Position);
    }

    [Fact]
    public void A_hand_on_the_reins_counts_for_one_step()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        NavigationTests.Box("wall", new Vector3(20, 1, 14), new Vector3(30, 2, 0.4f));
        var agent = Agent(new Vector3(10, 0, 10));
        run.Step();
        for (var step = 0; step < 120; step++)
        {
            agent.Velocity = new Vector3(2, 0, 3);
            run.Step();
        }

        Assert.InRange(agent.Transform.Position.Z, 13, 13.6f);
        Assert.InRange(agent.Transform.Position.X, 13.5f, 14.1f);

        run.StepUntil(() => agent.Velocity == Vector3.Zero, mostSeconds: 0.5f, "standing still");
        var stood = agent.Transform.Position;
        run.Step(30);
        Assert.Equal(stood, agent.Transform.Position);
    }

    [Fact]
    public void A_mesh_that_changes_underfoot_changes_the_way()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var walker = Agent(new Vector3(10, 0, 20));
        var stander = Agent(new Vector3(20, 0, 20));
        walker.SetDestination(new Vector3(30, 0, 20));
        run.Step(30);

        var hut = NavigationTests.Box("hut", new Vector3(20, 1, 20), new Vector3(4, 2, 6));
        run.Step();
        Assert.True(stander.IsOnMesh);
        Assert.InRange(Vector3.Distance(new Vector3(20, 0, 20), stander.Transform.Position), 2, 3.5f);

        run.StepUntil(() =>
        {
            Assert.False(hut.Get<Collider>()!.WorldBounds.Contains(walker.Transform.Position + Vector3.UnitY));
            return !walker.HasPath;
        });
        Assert.Equal(30, walker.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void Others_give_way_to_the_lower_number()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var (standing, first, second) = (Agent(new Vector3(20, 0, 20)), Agent(new Vector3(5, 0, 10)), Agent(new Vector3(35, 0, 10)));
        var passing = Agent(new Vector3(10, 0, 20));
        (standing.AvoidancePriority, first.AvoidancePriority, second.AvoidancePriority) = (5, 10, 90);
        first.SetDestination(new Vector3(35, 0, 10));
        second.SetDestination(new Vector3(5, 0, 10));
        passing.SetDestination(new Vector3(30, 0, 20));
        var (firstAside, secondAside) = (0f, 0f);
        run.StepUntil(() =>
        {
            firstAside = MathF.Max(firstAside, MathF.Abs(first.Transform.Position.Z - 10));
            secondAside = MathF.Max(secondAside, MathF.Abs(second.Transform.Position.Z - 10));
            return !first.HasPath && !second.HasPath && !passing.HasPath;
        });

        Assert.Equal(0, firstAside, 0.01f);
        Assert.InRange(secondAside, 0.5f, 2);
        Assert.Equal(new Vector3(20, 0, 20), standing.Transform.Position);
        Assert.Equal(30, passing.Transform.Position.X, 0.1f);
    }

    [Theory]
    [InlineData("a narrow bridge from both ends")]
    [InlineData("everybody to one point")]
    public void Nobody_walks_through_anybody(string jam)
    {
        using var run = GameRun.OfEmptyScene();
        var isBridge = jam.Contains("bridge", StringComparison.Ordinal);
        NavigationTests.Meadow((x, z) => isBridge && MathF.Abs(x - 20) < 7 && MathF.Abs(z - 20) > 2 ? -5 : 0);
        var agents = Enumerable.Range(0, 40).Select(number =>
        {
            var isWest = number % 2 == 0;
            return Agent(new Vector3((isWest ? 3 : 30) + (number / 2 % 4 * 2), 0, 10 + (number / 8 * 3)));
        }).ToList();
        run.Step();
        for (var number = 0; number < agents.Count; number++)
        {
            agents[number].SetDestination(isBridge ? new Vector3(number % 2 == 0 ? 33 : 7, 0, 20) : new Vector3(13, 0, 20));
        }

        var deepest = 0f;
        for (var step = 0; step < 900; step++)
        {
            run.Step();
            foreach (var (first, second) in agents.SelectMany((first, index) => agents.Skip(index + 1).Select(second => (first, second))))
            {
                deepest = MathF.Max(deepest, 0.6f - Vector3.Distance(first.Transform.Position, second.Transform.Position));
            }
        }

        Assert.True(deepest < 0.01f, $"{deepest} m deep");
        Assert.All(agents, agent => Assert.True(agent.IsOnMesh));
    }

    private static NavigationAgent Agent(Vector3 position)
    {
        var walker = SceneObject.Create("walker");
        walker.Transform.Position = position;
        walker.Add<CapsuleCollider>();
        return walker.Add<NavigationAgent>();
    }
}
