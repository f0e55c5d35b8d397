/*
 * Raises the flashing event for the map button when the icon lands. A press opens the world map,
 * and the level map and this window are closed in the callback given to that call.
 */
namespace Bramblemane.Game;

/// <summary>Introduces the button that opens the map of the whole country.</summary>
public sealed class OverworldIntroWindow : FeatureIntroWindow
{
    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private LevelMapManager _levelMapManager = null!;

    protected override Type ButtonType => typeof(HUDMapButton);

    protected override void OnArrived() => EventManager<HUD.FlashingButtonEvent>.Invoke(new(HUD.FlashingButtonEvent.ButtonType.Map));

    protected override void UseFeature() => _sceneManager.ShowOverWorldMap(() =>
    {
        _levelMapManager.CloseMap(animate: false);
        Close();
    });
}
