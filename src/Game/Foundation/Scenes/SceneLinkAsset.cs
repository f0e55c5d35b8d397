namespace Bramblemane.Game;

/// <summary>Names one engine scene for the content that loads it.</summary>
public sealed class SceneLinkAsset : DataAsset
{
    [Required]
    public string SceneName = "";

    /// <summary>What speaks against loading it on top of another scene, or null: no manager can be registered twice.</summary>
    public string? FindProblemOnTop() => Assets.Find<SceneLayout>(SceneName)?.Has<ComponentDependencyInstaller>() == true
        ? $"{SceneName} brings managers of its own and cannot be added to another scene"
        : null;

    protected override void Check(ContentCheck check) =>
        check.Require(Assets.Find<SceneLayout>(SceneName) is not null, nameof(SceneName), $"there is no scene \"{SceneName}\"");
}
