namespace Bramblemane.Engine.Tests;

public class NavigationTests
{
    private const float Horse = 0.7f;

    private static readonly List<Vector3> Corners = [];

    [Fact]
    public void Paths_lead_around_what_stands_and_follow_it_when_it_goes()
    {
        using var run = GameRun.OfEmptyScene();
        Meadow();
        var (from, to) = (new Vector3(20, 0, 10), new Vector3(20, 0, 30));
        Assert.Equal(20, Length(from, to), 0.1f);

        var wall = Box("wall", new Vector3(20, 1, 20), new Vector3(10, 2, 0.4f));
        var around = 2 * MathF.Sqrt((5.3f * 5.3f) + 100);
        Assert.InRange(Length(from, to), around, around + 0.8f);
        Assert.InRange(Length(from, to, Horse), around + 0.3f, around + 1.6f);

        wall.Transform.Position += new Vector3(0, 3, 0);
        Assert.Equal(20, Length(from, to), 0.1f);

        var gate = SceneObject.Create("gate").Add<NavigationObstacle>();
        gate.Transform.SetPose(new Vector3(20, 0, 20), Turn.Yaw(90));
        gate.Size = new Vector3(1, 2, 8);
        Assert.InRange(Length(from, to), 21, 23);
        gate.SceneObject.Destroy();
        run.Step();
        Assert.Equal(20, Length(from, to), 0.1f);
    }

    [Fact]
    public void A_bridge_is_walked_over_and_under()
    {
        using var run = GameRun.OfEmptyScene();
        Meadow((x, _) => MathF.Abs(x - 20) < 6 ? -4 : 0);
        var (west, east) = (new Vector3(5, 0, 20), new Vector3(35, 0, 20));
        Assert.Equal(PathKind.Partial, Navigation.FindPath(west, east, Corners));

        Box("deck", new Vector3(20, 0, 20), new Vector3(16, 0.2f, 3)).Get<BoxCollider>()!.IsFloor = true;
        Assert.Equal(PathKind.Complete, Navigation.FindPath(west, east, Corners));
        Assert.All(Corners, corner => Assert.InRange(corner.Y, -0.1f, 0.2f));

        Assert.Equal(PathKind.Complete, Navigation.FindPath(new Vector3(20, -4, 10), new Vector3(20, -4, 30), Corners));
        Assert.All(Corners, corner => Assert.InRange(corner.Y, -4.1f, -3.9f));

        Assert.True(Navigation.TryFindNearest(new Vector3(20, 1.5f, 20), 4, out var onDeck));
        Assert.Equal(0.1f, onDeck.Y, 0.02f);
        Assert.False(Navigation.TryFindNearest(new Vector3(20, 9, 20), 4, out _));
        Assert.True(Navigation.TryFindNearest(new Vector3(900, 0, 20), float.PositiveInfinity, out _));
    }

    [Fact]
    public void Areas_keep_walkers_in_or_out()
    {
        using var run = GameRun.OfEmptyScene();
        Meadow();
        var garden = SceneObject.Create("garden").Add<NavigationZone>();
        garden.Transform.SetPose(new Vector3(20.1f, 0.3f, 20), Turn.Yaw(180));
        (garden.Size, garden.Area) = (new Vector3(50, 4, 4), "Garden");
        var (from, to) = (new Vector3(20, 0, 10), new Vector3(20, 0, 30));

        Assert.True(Navigation.CanReach(from, to));
        Assert.True(Navigation.CanReach(from, to, Navigation.AreaMask("Walkable", "Garden")));
        Assert.Equal(PathKind.Partial, Navigation.FindPath(from, to, Corners, Navigation.AreaMask("Walkable")));
        Assert.InRange(Corners[^1].Z, 17, 18);
        Assert.True(Navigation.TryFindNearest(new Vector3(20, 0, 19), 4, out var outside, Navigation.AreaMask("Walkable")));
        Assert.InRange(outside.Z, 17, 18);
    }

    [Fact]
    public void Taking_an_obstacle_away_leaves_no_trace()
    {
        using var run = GameRun.OfEmptyScene();
        Meadow((x, z) => MathF.Sin(x * 0.4f) + MathF.Cos(z * 0.3f));
        var untouched = Ways();
        var random = new Random(3);
        var rocks = Enumerable.Range(0, 20).Select(number =>
        {
            var rock = Box("rock", new Vector3(random.NextSingle() * 40, 0, random.NextSingle() * 40), new Vector3(2, 5, 1 + random.NextSingle()));
            rock.Transform.Rotation = Turn.Yaw(number * 25);
            return rock;
        }).ToList();
        Assert.NotEqual(untouched, Ways());

        foreach (var rock in rocks)
        {
            rock.ActiveSelf = false;
            Navigation.TryFindNearest(Vector3.Zero, 1, out _);
        }

        Assert.Equal(untouched, Ways());

        static string Ways()
        {
            var random = new Random(7);
            var ways = Enumerable.Range(0, 60).Select(_ =>
            {
                var from = new Vector3(random.NextSingle() * 40, 0, random.NextSingle() * 40);
                var to = new Vector3(random.NextSingle() * 40, 0, random.NextSingle() * 40);
                return $"{Navigation.FindPath(from, to, Corners)} {string.Join(" ", Corners)}";
            });
            return string.Join("\n", ways);
        }
    }

    internal static void Meadow(Func<float, float, float>? height = null) =>
        SceneObject.Create("meadow").Add<GroundCollider>().Ground =
            HeightField.Sample(Vector2.Zero, 1, 41, 41, height ?? ((_, _) => 0));

    internal static SceneObject Box(string name, Vector3 position, Vector3 size)
    {
        var box = SceneObject.Create(name);
        box.Transform.Position = position;
        box.Add<BoxCollider>().Size = size;
        return box;
    }

    private static float Length(Vector3 from, Vector3 to, float radius = 0.3f)
    {
        Assert.Equal(PathKind.Complete, Navigation.FindPath(from, to, Corners, radius: radius));
        return Corners.Zip(Corners.Skip(1), Vector3.Distance).Sum();
    }
}
