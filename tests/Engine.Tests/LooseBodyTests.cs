namespace Bramblemane.Engine.Tests;

public class LooseBodyTests
{
    [Fact]
    public void Fruit_falls_rolls_and_comes_to_rest_on_the_ground()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow((x, _) => x < 20 ? (20 - x) * 0.3f : 0);
        var fruit = Fruit(new Vector3(15, 5, 20));
        var calls = fruit.SceneObject.Add<Recorder>().Calls;
        run.Step(30);
        Assert.InRange(fruit.Velocity.Y, -5.2f, -4.5f);

        run.StepUntil(() => fruit.Velocity == Vector3.Zero, mostSeconds: 20, "resting");
        Assert.InRange(fruit.Transform.Position.X, 20, 40);
        Assert.Equal(0.2f, fruit.Transform.Position.Y, 0.02f);
        Assert.Equal("touched meadow", calls[0]);
    }

    [Fact]
    public void A_body_falls_where_there_never_was_a_collider()
    {
        using var run = GameRun.OfEmptyScene();
        var body = SceneObject.Create("spark").Add<LooseBody>();
        run.Step(60);
        Assert.Equal(-4.9f, body.Transform.Position.Y, 0.2f);
    }

    [Fact]
    public void A_body_is_held_let_loose_and_held_again()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var fruit = Fruit(new Vector3(20, 5, 20));
        fruit.IsKinematic = true;
        run.Step(20);
        Assert.Equal(new Vector3(20, 5, 20), fruit.Transform.Position);

        fruit.IsKinematic = false;
        fruit.Velocity = new Vector3(4, 3, 0);
        run.Step(30);
        Assert.Equal(22, fruit.Transform.Position.X, 0.1f);

        fruit.IsKinematic = true;
        var held = fruit.Transform.Position;
        run.Step(20);
        Assert.Equal((held, Vector3.Zero), (fruit.Transform.Position, fruit.Velocity));
    }

    [Fact]
    public void Solid_things_stop_a_body_unless_they_ignore_each_other()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var table = NavigationTests.Box("table", new Vector3(20, 1, 20), new Vector3(4, 0.2f, 4));
        var calls = table.Add<Recorder>().Calls;
        var kept = Fruit(new Vector3(19, 3, 20));
        var passing = Fruit(new Vector3(21, 3, 20));
        Physics.Ignore(table.Get<Collider>()!, passing.Get<Collider>()!);
        run.Step(120);
        Assert.Equal(1.3f, kept.Transform.Position.Y, 0.02f);
        Assert.Equal(0.2f, passing.Transform.Position.Y, 0.02f);
        Assert.Equal(["touched fruit"], calls.Distinct());

        table.Destroy();
        run.Step(120);
        Assert.Equal(0.2f, kept.Transform.Position.Y, 0.02f);
    }

    [Fact]
    public void The_fastest_throw_ends_above_the_ground_and_triggers_notice_it()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        var basket = SceneObject.Create("basket");
        basket.Transform.Position = new Vector3(20, 0, 20);
        var trigger = basket.Add<SphereCollider>();
        (trigger.Radius, trigger.IsTrigger) = (3, true);
        var fruit = Fruit(new Vector3(20, 8, 20));
        fruit.Velocity = new Vector3(0, -300, 0);
        run.Step(60);
        Assert.InRange(fruit.Transform.Position.Y, 0.1f, 3);
        Assert.Equal([fruit.SceneObject], trigger.Inside.Select(inside => inside.SceneObject));
    }

    [Fact]
    public void Whoever_came_and_went_while_nothing_was_loose_is_not_in_the_way_of_the_next_throw()
    {
        using var run = GameRun.OfEmptyScene();
        NavigationTests.Meadow();
        Fruit(new Vector3(5, 1, 5)).IsKinematic = true;
        var horse = SceneObject.Create("horse");
        horse.Add<CapsuleCollider>().Moves = true;
        for (var step = 0; step < 3; step++)
        {
            horse.Transform.Position = new Vector3(20, 1, 20 + (step * 0.1f));
            run.Step();
        }

        horse.Destroy();
        run.Step();
        var fruit = Fruit(new Vector3(20, 3, 20));
        run.Step(120);

        Assert.Equal(0.2f, fruit.Transform.Position.Y, 0.02f);
    }

    private static LooseBody Fruit(Vector3 position)
    {
        var fruit = SceneObject.Create("fruit");
        fruit.Transform.Position = position;
        fruit.Add<SphereCollider>().Radius = 0.2f;
        return fruit.Add<LooseBody>();
    }

    private sealed class Recorder : Component, ICollisionListener
    {
        public List<string> Calls { get; } = [];

        public void OnCollisionEnter(Collision collision) => Calls.Add($"touched {collision.Other.SceneObject.Name}");
    }
}
