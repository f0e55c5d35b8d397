namespace Bramblemane.Game;

/// <summary>Says which area the map shows.</summary>
public sealed class HUDAreaName : HUDComponent
{
    [Authored]
    [Required]
    private Label _name = null!;

    protected override void OnWake() => _name.Text = GameLevel.Instance?.SceneInformation?.HumanName ?? "";
}
