/*
 * Checks where a shadow spot lies and how strong it is, first under a horse that is lifted in two
 * stages, then on a tilted slope. Positions and the material's fade value are read after a step
 * has let the shadow follow.
 */
namespace Bramblemane.Game.Tests;

public class ShadowTests
{
    [Fact]
    public void Shadows_lie_on_the_ground_below_and_fade_as_their_origin_rises()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery shadows" });
        run.StepUntil(() => SceneLoader.FindAll<ShadowRendererController>().Any(), 60).Step(5);
        var spot = SceneLoader.FindAll<ShadowRendererController>().Single(shadow => shadow.SceneObject.Path.StartsWith("horse", StringComparison.Ordinal));
        var horse = spot.Transform.Parent!.Parent!;
        var ground = Terrain.Current!.HeightAt(horse.Position.X, horse.Position.Z);
        Assert.Equal(0.04f, spot.Transform.Position.Y - ground, 0.01f);
        Assert.Equal(1, Fade(), 0.01f);

        // Lifting the horse by about 1 halves the fade, while the spot stays near the ground and
        // follows sideways.
        horse.Position += new Vector3(1, 1.04f, 0);
        run.Step(1);
        Assert.Equal(0.5f, Fade(), 0.02f);
        Assert.InRange(spot.Transform.Position.Y - ground, -0.2f, 0.2f);
        Assert.Equal(horse.Position.X, spot.Transform.Position.X, 0.05f);

        var lying = spot.Transform.LocalPosition;
        horse.Position += new Vector3(0, 10, 0);
        run.Step(1);
        // Another 10 up, the spot keeps its local place and its last fade instead of searching
        // further down.
        Assert.Equal(lying, spot.Transform.LocalPosition);
        Assert.Equal(0.5f, Fade(), 0.02f);

        var ramp = Stage.Add(
            """
            at: [0, 40, 0], children: {slope: {layer: Walkable, turn: [0, 0, 15], BoxCollider: {size: [9, .002, 9]}},
            thing: {uses: Thing shadow, at: [0, .2, 0], scale: [2, 1, 2]}}
            """).Transform;
        run.Step(1);
        // The thing hangs straight above the ramp's origin, so the spot must lie there, 0.03 off
        // the surface and facing into it.
        var (still, up) = (ramp.Find("thing/spot")!, ramp.Find("slope")!.Up);
        Stage.AssertNear(-up, still.Forward);
        Stage.AssertNear(ramp.Position + (up * 0.03f), still.Position);

        float Fade() => spot.Get<Renderer>()!.SharedMaterial!.GetNumber("_Fade");
    }
}
