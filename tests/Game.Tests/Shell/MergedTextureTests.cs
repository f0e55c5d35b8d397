/*
 * Checks how cloths get their merged pictures: equal surfaces share a material until the last of
 * them is gone, layers are blended into one picture, and only the named parts of a model are
 * covered. Each test starts its own run of the gallery scene and steps it five times before
 * looking at anything. Cloth searches the whole scene by name, while Hang and FlowersOf work on
 * one washing, so that several may hang at once.
 */
namespace Bramblemane.Game.Tests;

public class MergedTextureTests
{
    [Fact]
    public void Equal_surfaces_share_one_material_until_the_last_is_gone()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery cloths" });
        run.Step(5);
        var (one, other) = (Cloth("flowers"), Cloth("more flowers"));
        var shared = one.SharedMaterial!;
        Assert.Same(shared, other.SharedMaterial);
        Assert.NotSame(shared, Cloth("checks").SharedMaterial);

        one.SceneObject.Destroy();
        run.Step(3);
        // One user is gone, but "more flowers" still holds the material, so a newly hung washing
        // gets the same one.
        Assert.Same(shared, FlowersOf(Hang()));

        // Cloths can share a parent: Distinct keeps a washing from being destroyed twice, and
        // ToArray finishes the search before the destroying begins.
        foreach (var washing in SceneLoader.FindAll<TextureMerger2>().Select(cloth => cloth.Transform.Parent!.SceneObject).Distinct().ToArray())
        {
            washing.Destroy();
        }

        // The successor is hung before the run steps on, so the material of the destroyed washings
        // passes to it. Once steps go by without a user, the next washing gets a different
        // material.
        var successor = Hang();
        run.Step(3);
        Assert.Same(shared, FlowersOf(successor));

        successor.Destroy();
        run.Step(3);
        Assert.NotSame(shared, FlowersOf(Hang()));
    }

    [Fact]
    public void Layers_lie_over_one_another_in_their_colours()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery cloths" });
        run.Step(5);
        using var merged = TextureMerger2Generator.Generate(Assets.Get<TextureMerger2Data>("Flowered cloth"))!;
        var picture = merged.Picture;
        Assert.Equal((256, 256), (picture.Width, picture.Height));

        Assert.Equal("F6C84A", Colour(128, 128));
        Assert.Equal("1F5F68", Colour(128, 21));
        Assert.True(picture[97, 97] is { R: > 0.9f, B: > 0.7f }, "linen between the flowers");

        string Colour(int x, int y)
        {
            var pixel = picture[x, y];
            // Channels run from 0 to 1: a red of 0.965 times 255 is 246.1, rounded to 246 and
            // written as F6.
            return $"{(int)MathF.Round(pixel.R * 255):X2}{(int)MathF.Round(pixel.G * 255):X2}{(int)MathF.Round(pixel.B * 255):X2}";
        }
    }

    [Fact]
    public void Only_the_named_parts_are_covered_and_one_pattern_alone_is_not_merged()
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery cloths" });
        run.Step(5);
        var window = Stage.Add("MeshRenderer: {model: AtticWindow}, TextureMerger2: {data: Hemmed blue cloth, materialIndexes: [1], destroyAfterApply: no}").Get<Renderer>()!;
        // Only index 1 is named in materialIndexes, so part 0 of the window keeps its painted
        // material.
        Assert.Equal(("painted", "pictured", "mapped"), (window.MaterialAt(0)!.Shader, window.MaterialAt(1)!.Shader, Cloth("checks").SharedMaterial!.Shader));
        Assert.Equal(("TM_Hemmed blue cloth", "TMR_Ochre checks"), (window.MaterialAt(1)!.Name, Cloth("checks").SharedMaterial!.Name));
        // With destroyAfterApply set to no the component keeps its Data, while the one on the
        // checks has none left by now.
        Assert.Equal((true, false), (window.Get<TextureMerger2>()!.Data is not null, Cloth("checks").Get<TextureMerger2>()!.Data is not null));
    }

    /// <summary>
    /// Single throws when no cloth or more than one bears the name, so this is for scenes where the
    /// name is unique.
    /// </summary>
    private static Renderer Cloth(string name) =>
        SceneLoader.FindAll<TextureMerger2>().Single(cloth => cloth.SceneObject.Name == name).Get<Renderer>()!;

    private static SceneObject Hang() => Assets.Get<Template>("Washing of the mill").Instantiate();

    private static Material FlowersOf(SceneObject washing) => washing.Transform.Find("flowers")!.SceneObject.Get<Renderer>()!.SharedMaterial!;
}
