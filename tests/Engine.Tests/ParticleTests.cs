namespace Bramblemane.Engine.Tests;

public class ParticleTests
{
    private static readonly ParticleEffect Puff = new() { Duration = 0.1f, Burst = 5, Life = 0.5f, Most = 8 };

    [Fact]
    public void An_effect_says_once_that_it_is_over_and_can_take_its_object_along()
    {
        using var run = GameRun.OfEmptyScene();
        var parent = Create(new ParticleEffect { Duration = 0.1f, Rate = 100, Life = 0.2f });
        var child = SceneObject.Create("child", parent.Transform).Add<ParticleSystem>();
        child.Effect = Puff;
        var ended = 0;
        parent.Ended += _ => ended++;
        parent.StopAction = ParticleStopAction.Destroy;
        parent.Play();

        run.Step(25);
        Assert.Equal((0, 0, 5), (ended, parent.Count, child.Count));
        run.Step(10);
        Assert.Equal((1, false), (ended, parent.IsAlive()));
    }

    [Fact]
    public void Stopping_lets_the_rest_fly_unless_it_is_cleared()
    {
        using var run = GameRun.OfEmptyScene();
        var system = Create(new ParticleEffect { Loop = true, Duration = 0.1f, Burst = 5, Life = 0.5f, Most = 8 });
        system.Play();
        run.Step(30);
        Assert.Equal((8, true), (system.Count, system.IsPlaying));
        system.Stop();
        run.Step();
        Assert.Equal((true, false), (system.IsAlive, system.IsPlaying));
        system.Play();
        system.Stop(clear: true);
        Assert.False(system.IsAlive);
    }

    [Fact]
    public void It_follows_a_point_and_outlives_it()
    {
        using var run = GameRun.OfEmptyScene();
        var system = Create(Puff);
        var hoof = SceneObject.Create("hoof");
        system.Follows = hoof.Transform;
        system.Play();
        hoof.Transform.Position = Vector3.One;
        run.Step(2);
        hoof.Destroy();
        run.Step(2);
        Assert.Equal((Vector3.One, 5), (system.Transform.Position, system.Count));
    }

    private static ParticleSystem Create(ParticleEffect effect)
    {
        var system = SceneObject.Create("effect").Add<ParticleSystem>();
        system.Effect = effect;
        return system;
    }
}
