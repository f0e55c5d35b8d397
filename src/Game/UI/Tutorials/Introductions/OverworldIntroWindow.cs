namespace Bramblemane.Game;

/// <summary>Introduces the button that opens the map of the whole country.</summary>
public sealed class OverworldIntroWindow : FeatureIntroWindow
{
    private readonly Injected<SceneManager> _sceneManager = new();
    private readonly Injected<LevelMapManager> _levelMapManager = new();

    protected override Type ButtonType => typeof(HUDMapButton);

    protected override void OnArrived() => EventManager<HUD.FlashingButtonEvent>.Invoke(new(HUD.FlashingButtonEvent.ButtonType.Map));

    protected override void UseFeature() => _sceneManager.Required.ShowOverWorldMap(() =>
    {
        _levelMapManager.Required.CloseMap(animate: false);
        Close();
    });
}
