namespace Bramblemane.Engine.Tests;

public class SceneTests
{
    private static readonly List<string> Calls = [];

    static SceneTests() => ContentTypes.AddFrom(typeof(SceneTests).Assembly);

    [Fact]
    public void A_scene_is_gone_before_the_next_one_wakes()
    {
        Calls.Clear();
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("scenes.yaml", """
            meadow: {is: SceneLayout, objects: {tree: {Witness: {word: meadow}}}}
            village: {is: SceneLayout, objects: {well: {Witness: {word: village}}}}
            """)));
        var kept = SceneObject.Create("kept");
        kept.KeepForWholeRun();

        Assert.Null(SceneLoader.Load("nowhere"));
        var loading = SceneLoader.Load("meadow")!;
        Assert.False(loading.IsDone);
        run.Step();
        Assert.True(loading.IsDone);
        SceneLoader.Load("village");
        SceneLoader.LoadAdditive("meadow");
        run.Step();

        Assert.Equal(["meadow wakes", "meadow ends", "village wakes", "meadow wakes"], Calls);
        Assert.Equal(["village", "meadow"], SceneLoader.Loaded.Select(scene => scene.Name));
        Assert.Equal("village", SceneLoader.Active.Name);
        Assert.True(kept.IsAlive());

        SceneLoader.Unload("village");
        run.Step();
        Assert.Equal(["meadow"], SceneLoader.FindAll<Witness>().Select(witness => witness.Word));
    }

    public sealed class Witness : Component
    {
        public string Word = "";

        protected override void OnWake() => Calls.Add(Word + " wakes");

        protected override void OnDestroy() => Calls.Add(Word + " ends");
    }
}
