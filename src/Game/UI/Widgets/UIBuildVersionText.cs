namespace Bramblemane.Game;

/// <summary>Shows which build is played.</summary>
[OnRectangle]
public sealed class UIBuildVersionText : Component
{
    protected override void OnStart() =>
        Get<Label>()?.Text = $"B: {Core.Version}{(Core.BuildNumber.Length > 0 ? ":" : "")}{Core.BuildNumber}";
}
