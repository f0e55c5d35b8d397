namespace Bramblemane.Game;

/// <summary>Introduces the button that opens the map of the area.</summary>
public sealed class LevelMapIntroWindow : FeatureIntroWindow
{
    private readonly Injected<LevelMapManager> _levelMapManager = new();

    protected override Type ButtonType => typeof(HUDLevelMapButton);

    protected override void OnArrived() => HUD.Show();

    protected override void UseFeature()
    {
        Close();
        _levelMapManager.Required.OpenMap(highlightWorldMap: false);
    }
}
