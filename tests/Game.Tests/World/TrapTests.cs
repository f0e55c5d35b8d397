/*
 * Checks that a dry branch makes its noise once, and for the player alone. A stranger is put on it
 * first and must stay unheard, then the player is teleported on and off again.
 */
namespace Bramblemane.Game.Tests;

public class TrapTests
{
    [Fact]
    public void Dry_branches_crack_under_the_player_and_under_nobody_else()
    {
        var noises = new List<NoiseType>();
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        run.StepUntil(() => GameLevel.IsValid && GameLevel.Instance!.Player is not null, mostSeconds: 60).Step(5);
        var player = GameLevel.Instance!.Player!;
        var branch = SceneLoader.FindAll<TrapCollider>().First(trap => trap.SceneObject.Name == "dry branch").Transform;
        EventManager<World.NoiseEvent>.Subscribe(Hear);

        var stranger = SceneObject.Create("stranger");
        // The stranger shares the player's layer and has a body and a collider, so layer and touch
        // alone must not set off the branch.
        stranger.Layer = Layers.Find("Player")!.Value;
        stranger.Add<LooseBody>().IsKinematic = true;
        stranger.Add<SphereCollider>();
        stranger.Transform.Position = branch.Position;
        run.Step(10);
        Assert.Empty(noises);

        player.Controller.TeleportTo(branch.Position);
        run.StepUntil(() => noises.Count > 0, 1, "a crack").Step(5);
        player.Controller.TeleportTo(branch.Position + new Vector3(4, 0, 0));
        run.Step(10);
        // Exactly one noise, although the player stood there for some steps and then left.
        Assert.Equal([NoiseType.TrapBranch], noises);
        run.StepUntil(() => SceneLoader.FindAll<ParticleSystem>().All(effect => effect.SceneObject.Name != "Twigs snap"), 5, "an end of the leaves");
        // The subscription is static and would outlive this run.
        EventManager<World.NoiseEvent>.Unsubscribe(Hear);

        void Hear(World.NoiseEvent raised)
        {
            // Noises from other sources in the meadow are ignored.
            if (raised.Invoker == branch.SceneObject)
            {
                noises.Add(raised.Type);
            }
        }
    }
}
