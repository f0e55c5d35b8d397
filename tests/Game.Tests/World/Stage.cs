namespace Bramblemane.Game.Tests;

/// <summary>A run without the game, in which stands one object as a designer writes it.</summary>
internal sealed class Stage : IDisposable
{
    /// <param name="fields">What stands between the braces of the object.</param>
    /// <param name="content">Entries that it refers to.</param>
    public Stage(string fields, string content = "")
    {
        ContentTypes.AddFrom(typeof(SpinBob).Assembly);
        Assets.Use(Describe(fields, content));
        Shown = Assets.Get<Template>("shown").Instantiate();
    }

    public GameRun Run { get; } = GameRun.OfEmptyScene();

    public SceneObject Shown { get; }

    public SceneObject this[string child] => Shown.Transform.Find(child)!.SceneObject;

    /// <summary>Puts an object into whatever runs already, whose content it may refer to.</summary>
    public static SceneObject Add(string fields) => ((Template)Describe(fields, "").Find("shown", typeof(Template))[0]).Instantiate();

    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not {expected}");

    public void Dispose() => Run.Dispose();

    private static AssetIndex Describe(string fields, string content) =>
        AssetIndex.Parse(("stage.yaml", $"shown: {{is: Template, {fields.ReplaceLineEndings(" ")}}}\n{content}"));
}
