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

        run.StepUntil(() => flower.IsActive, mostSeconds: 120, "a horse in the ring");
        run.StepUntil(() => !flower.IsActive, mostSeconds: 120, "an empty ring");
        Assert.All(horses.Zip(starts), pair =>
        {
            Assert.True(pair.First.IsOnMesh);
            Assert.True(Vector3.Distance(pair.First.Transform.Position, pair.Second) > 0.5f, $"{pair.First} has not moved");
        });
    }
}
