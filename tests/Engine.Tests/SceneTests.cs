/*
 * Checks the order in which scenes are loaded, replaced and unloaded, and how references by id
 * find objects in them. Scenes are written as YAML and parsed into the assets; a load is asked for
 * first and carried out in the next run.Step. Witness components report waking and ending to the
 * static Calls list.
 */
namespace Bramblemane.Engine.Tests;

public class SceneTests
{
    /// <summary>
    /// Static because the loader makes the Witness objects and they know no test instance; it
    /// outlives a test, so a test that reads it clears it first.
    /// </summary>
    private static readonly List<string> Calls = [];

    /// <summary>
    /// Registers this assembly's components before any test runs, so that the YAML can name Witness
    /// and Waymark.
    /// </summary>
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
        // Both requests wait for the same step and keep their order: village replaces the first
        // meadow, then a second meadow joins it.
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

    [Fact]
    public void A_reference_finds_its_object_while_the_scene_is_loaded()
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("scenes.yaml", """
            meadow:
              is: SceneLayout
              objects:
                gate: {PersistentId: {id: 6f9619ff-8b86-d011-b42d-00c04fc964ff}, Waymark: {to: 0f8fad5b-d9cb-469f-a165-70867728950e}}
                hidden: {active: false, PersistentId: {id: 0f8fad5b-d9cb-469f-a165-70867728950e}}
            """)));
        // The reference holds just an id, so it can exist before its object does and answers null
        // until then.
        var gate = new ObjectReference(Guid.Parse("6f9619ff-8b86-d011-b42d-00c04fc964ff"));
        Assert.Null(gate.Object);

        SceneLoader.Load("meadow");
        run.Step();
        Assert.True(gate.IsTo(gate.Object));
        // An object that is switched off is found as well.
        Assert.Equal("hidden", gate.Object!.Get<Waymark>()!.To.Object!.Name);

        // Loading the scene again replaces its objects; the same reference must now lead to the
        // new gate, not the destroyed one.
        SceneLoader.Load("meadow");
        run.Step();
        Assert.Equal("gate", gate.Object!.Name);
    }

    public sealed class Waymark : Component
    {
        public ObjectReference To;
    }

    public sealed class Witness : Component
    {
        public string Word = "";

        protected override void OnWake() => Calls.Add(Word + " wakes");

        protected override void OnDestroy() => Calls.Add(Word + " ends");
    }
}
