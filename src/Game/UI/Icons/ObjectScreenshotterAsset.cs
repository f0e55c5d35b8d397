namespace Bramblemane.Game;

/// <summary>Takes the picture of any template.</summary>
public sealed class ObjectScreenshotterAsset : BaseScreenshotterAsset
{
    [Required]
    public Template Template = null!;

    /// <summary>Shows the front of a thing, which faces forward, away from the camera.</summary>
    public static ObjectScreenshotterAsset Of(Template template) => new() { Template = template, Rotation = new Vector3(0, 180, 0) };

    public override SceneObject? GetTemplate() => Template?.Instantiate();

    protected override void Check(ContentCheck check) => check.Require(
        Template?.Pattern.GetAllInChildren<NavigationAgent>(inactiveToo: true).Any() != true,
        nameof(Template),
        "would walk away: it has a NavigationAgent");
}
