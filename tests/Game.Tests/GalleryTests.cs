namespace Bramblemane.Game.Tests;

public class GalleryTests
{
    [Fact]
    public void Every_scene_of_the_gallery_plays()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery props" });
        foreach (var scene in Assets.AllOf<SceneLayout>().Where(scene => scene.Name.StartsWith("gallery", StringComparison.OrdinalIgnoreCase)).ToArray())
        {
            SceneLoader.Load(scene.Name);
            run.Step(40);
            Assert.True(SceneLoader.Find(scene.Name)?.IsLoaded, scene.Name);
        }
    }
}
