namespace Bramblemane.Game;

/// <summary>Names one engine scene for the content that loads it.</summary>
public sealed class SceneLinkAsset : DataAsset
{
    [Required]
    public string SceneName = "";
}
