/*
 * Plays the scene "gallery ways" until a horse has entered the ring and left it again, comparing
 * each horse's place with the one it started from.
 */
namespace Bramblemane.Game.Tests;

public class GalleryWaysTests
{
    [Fact]
    public void Horses_stroll_over_the_meadow_and_open_the_flower_in_the_ring()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery ways" });
        run.Step(2);
        var horses = SceneLoader.FindAll<NavigationAgent>().ToArray();
        var starts = horses.Select(horse => horse.Transform.Position).ToArray();
        var flower = SceneLoader.FindAll<GalleryRing>().Single().Shown!;
        Assert.False(flower.IsActive);
        // The ray reaches from 5 above to 5 below the start, so a horse far off the walkable
        // ground fails by missing it.
        Assert.All(starts, start => Assert.True(
            Physics.Cast(new Ray(start + (Vector3.UnitY * 5), -Vector3.UnitY), out var ground, 10, Layers.Mask("Walkable"))
            && Vector3.Distance(ground.Point, start) < 0.01f));

        run.StepUntil(() => flower.IsActive, mostSeconds: 120, "a horse in the ring");
        run.StepUntil(() => !flower.IsActive, mostSeconds: 120, "an empty ring");
        Assert.All(horses.Zip(starts), pair =>
        {
            Assert.True(pair.First.IsOnMesh);
            // Half a unit is the least way each horse must have gone by the time the ring is
            // empty.
            Assert.True(Vector3.Distance(pair.First.Transform.Position, pair.Second) > 0.5f, $"{pair.First} has not moved");
        });
    }
}
