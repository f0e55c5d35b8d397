namespace Bramblemane.Game;

/// <summary>Takes the picture of any template.</summary>
public sealed class ObjectScreenshotterAsset : BaseScreenshotterAsset
{
    [Required]
    public Template? Template;

    public override object Subject => Template ?? base.Subject;

    public override SceneObject? GetTemplate() => Template?.Instantiate();

    protected override void Check(ContentCheck check) => check.Require(
        Template?.Pattern.GetAllInChildren<NavigationAgent>(inactiveToo: true).Any() != true,
        nameof(Template),
        "would walk away: it has a NavigationAgent");
}
