/*
 * Tests how colliders report enter, stay and exit for triggers, and touch and part for a solid
 * wall. A test builds a scene in code, advances it with Step and compares the text that Recorder
 * has gathered since the last look. Trigger and Recorder sit on one object at the origin, so a
 * player's x is also its distance from the centre. Since Take empties the list, the assertions
 * depend on their order.
 */
namespace Bramblemane.Engine.Tests;

public class TriggerTests
{
    [Fact]
    public void A_changed_radius_acts_in_the_next_step()
    {
        using var run = GameRun.OfEmptyScene();
        var (trigger, calls) = Trigger(radius: 9);
        var player = Player(at: 12);
        Assert.Equal("", Step(run, calls));

        // Setting the radius makes no call by itself; the overlap is judged in the next step. The
        // player at 12 lies outside 9 but inside 40.
        trigger.Radius = 40;
        Assert.Equal("", Take(calls));
        Assert.Equal("enter player", Step(run, calls));
        Assert.Equal("stay player", Step(run, calls));

        trigger.Radius = 0;
        Assert.Equal("exit player", Step(run, calls));

        trigger.Radius = 9;
        Assert.Equal("", Step(run, calls));
        // The centre at 9.4 lies outside the radius of 9, yet the player enters, because its
        // capsule has a thickness of its own that reaches into the sphere.
        player.Transform.Position = new Vector3(9.4f, 0, 0);
        Assert.Equal("enter player", Step(run, calls));
        Assert.Equal([player], trigger.Inside.Select(inside => inside.SceneObject));
    }

    [Fact]
    public void Whoever_is_hidden_inside_leaves_only_when_it_comes_back_elsewhere()
    {
        using var run = GameRun.OfEmptyScene();
        var (trigger, calls) = Trigger(radius: 9);
        var player = Player(at: 1);
        Assert.Equal("enter player", Step(run, calls));

        player.ActiveSelf = false;
        // Joining two steps demands silence from both: a hidden player gives neither stay nor
        // exit. It is still remembered as inside, so its return says stay and not enter.
        Assert.Equal("", Step(run, calls) + Step(run, calls));
        player.ActiveSelf = true;
        Assert.Equal("stay player", Step(run, calls));

        trigger.Enabled = false;
        Assert.Equal("", Step(run, calls));
        trigger.Enabled = true;
        Assert.Equal("stay player", Step(run, calls));

        // Moved to 30 while hidden, the player has left, but the exit waits for the first step in
        // which it is active again.
        player.ActiveSelf = false;
        player.Transform.Position = new Vector3(30, 0, 0);
        Assert.Equal("", Step(run, calls));
        player.ActiveSelf = true;
        Assert.Equal("exit player", Step(run, calls));
    }

    [Fact]
    public void The_destroyed_are_never_mentioned_again()
    {
        using var run = GameRun.OfEmptyScene();
        var (_, calls) = Trigger(radius: 9);
        var first = Player(at: 1, "first");
        Player(at: 2, "second");
        Assert.Equal("enter first, enter second", Step(run, calls));

        first.Destroy();
        // The destroyed object is still reported in the step after Destroy. From then on it is
        // missing without an exit, so a listener can't count on one.
        Assert.Equal("stay first, stay second", Step(run, calls));
        Assert.Equal("stay second", Step(run, calls));
    }

    [Fact]
    public void Triggers_notice_what_moves_or_the_layers_they_name()
    {
        using var run = GameRun.OfEmptyScene();
        var (trigger, calls) = Trigger(radius: 9);
        var rock = SceneObject.Create("rock");
        // The rock lies at the centre from the start but has no Moves set, so it goes unnoticed
        // until Notices names its layer.
        rock.Add<BoxCollider>();
        var horse = SceneObject.Create("horse");
        var rider = Player(at: 20, "rider");
        rider.Transform.SetParent(horse.Transform);
        Assert.Equal("", Step(run, calls));

        // Moving the parent is enough: the rider stands 20 from the horse, and 20 - 15 = 5 is
        // within the radius of 9.
        horse.Transform.Position = new Vector3(-15, 0, 0);
        Assert.Equal("enter rider", Step(run, calls));

        trigger.Notices = ["Default"];
        Assert.Equal("enter rock, stay rider", Step(run, calls));
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.7f)]
    public void A_wall_feels_whoever_walks_or_is_carried_against_it(float carrierRadius)
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var calls = NavigationTests.Box("wall", new Vector3(20, 1, 20), new Vector3(0.4f, 2, 12)).Add<Recorder>().Calls;
        var carrier = SceneObject.Create("carrier");
        var player = Player(at: 0);
        player.Get<CapsuleCollider>()!.Radius = 0.3f;
        // Parented while both are at the origin, the player has no offset and goes along to x = 16
        // when the carrier is placed there.
        player.Transform.SetParent(carrier.Transform);
        carrier.Transform.Position = new Vector3(16, 0, 20);
        var agent = carrier.Add<NavigationAgent>();
        agent.Radius = carrierRadius;

        // At 60 steps a second, 90 steps at speed 3 cover 4.5, more than the 4 between the start
        // and the wall's middle. The second round goes on pushing and must not report a second
        // touch; the third walks away.
        foreach (var (direction, expected) in new[] { (1, "touch player"), (1, ""), (-1, "part player") })
        {
            for (var step = 0; step < 90; step++)
            {
                agent.Velocity = new Vector3(direction * 3, 0, 0);
                run.Step();
            }

            Assert.Equal(expected, Take(calls));
        }
    }

    private static (SphereCollider Trigger, List<string> Calls) Trigger(float radius)
    {
        var place = SceneObject.Create("place");
        var trigger = place.Add<SphereCollider>();
        trigger.IsTrigger = true;
        trigger.Radius = radius;
        return (trigger, place.Add<Recorder>().Calls);
    }

    private static SceneObject Player(float at, string name = "player")
    {
        var player = SceneObject.Create(name);
        player.Transform.Position = new Vector3(at, 0, 0);
        player.Add<CapsuleCollider>().Moves = true;
        return player;
    }

    private static string Step(GameRun run, List<string> calls)
    {
        run.Step();
        return Take(calls);
    }

    /// <summary>
    /// Hands out the calls since the last look and empties the list, which is the Recorder's own
    /// and goes on filling. An empty string means that nothing was called.
    /// </summary>
    private static string Take(List<string> calls)
    {
        var taken = string.Join(", ", calls);
        calls.Clear();
        return taken;
    }

    private sealed class Recorder : Component, ITriggerListener, ICollisionListener
    {
        public List<string> Calls { get; } = [];

        public void OnTriggerEnter(Collider other) => Calls.Add($"enter {other.SceneObject.Name}");

        public void OnTriggerExit(Collider other) => Calls.Add($"exit {other.SceneObject.Name}");

        public void OnTriggerStay(Collider other) => Calls.Add($"stay {other.SceneObject.Name}");

        public void OnCollisionEnter(Collision collision) => Calls.Add($"touch {collision.Other.SceneObject.Name}");

        public void OnCollisionExit(Collider other) => Calls.Add($"part {other.SceneObject.Name}");
    }
}
