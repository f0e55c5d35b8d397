/*
 * Throws an apple and fires a projectile with real mouse and key input in a gallery scene, and
 * checks by distance where they and a missile end up.
 */
namespace Bramblemane.Game.Tests;

public sealed class ProjectileTests
{
    [Fact]
    public void What_is_thrown_and_fired_arrives_where_the_mouse_points()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery projectiles" }).Step(120);
        var aim = new Vector3(1.5f, 0, 1);
        var onScreen = Camera.Main!.WorldToScreen(aim);
        run.Hold(new Vector2(onScreen.X, onScreen.Y)).LetGo().Press(Key.Space).Step(8).Picture("projectiles");
        Assert.Single(SceneLoader.FindAll<ProjectileMove>());

        // In the 54 steps since the key, the projectile has to be gone and the apple to lie within
        // 0.6 of the aim.
        run.Step(46);
        var apple = SceneLoader.FindAll<LooseBody>().Single(body => body.SceneObject.Name == "Thrown apple");
        Assert.InRange(Vector3.Distance(apple.Transform.Position, aim), 0, 0.6f);
        Assert.Empty(SceneLoader.FindAll<ProjectileMove>());

        var missile = SceneLoader.FindAll<Missile>().Single();
        run.Step(600);
        Assert.InRange(Vector3.Distance(missile.Transform.Position, missile.RocketTarget.Position), 0, 6);
    }
}
