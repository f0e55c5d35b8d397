namespace Bramblemane.Game;

/// <summary>Introduces the button that opens the map of the area.</summary>
public sealed class LevelMapIntroWindow : FeatureIntroWindow
{
    [Inject]
    private LevelMapManager _levelMapManager = null!;

    protected override Type ButtonType => typeof(HUDLevelMapButton);

    protected override void OnArrived() => HUD.Show();

    protected override void UseFeature()
    {
        Close();
        _levelMapManager.OpenMap(highlightWorldMap: false);
    }
}
