namespace Bramblemane.Game;

/// <summary>Opens the map of the whole country, in place of the area's.</summary>
public sealed class HUDMapButton : HUDUnlockedMapButton
{
    [Inject]
    private SceneManager _sceneManager = null!;

    protected override HUD.FlashingButtonEvent.ButtonType FlashesFor => HUD.FlashingButtonEvent.ButtonType.Map;

    public void OnClick()
    {
        Flashing = false;
        _sceneManager.ShowOverWorldMap(() => LevelMapManager.CloseMap(animate: false));
    }
}
