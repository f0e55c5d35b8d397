namespace Bramblemane.Game;

/// <summary>Names one engine scene for the content that loads it.</summary>
public sealed class SceneLinkAsset : DataAsset
{
    [Required]
    public string SceneName = "";

    protected override void Check(ContentCheck check) =>
        check.Require(Assets.Find<SceneLayout>(SceneName) is not null, nameof(SceneName), $"there is no scene \"{SceneName}\"");
}
