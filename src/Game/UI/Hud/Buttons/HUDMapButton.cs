namespace Bramblemane.Game;

/// <summary>Opens the map of the whole country, in place of the area's.</summary>
public sealed class HUDMapButton : HUDUnlockedMapButton
{
    private readonly Injected<SceneManager> _sceneManager = new();

    protected override HUD.FlashingButtonEvent.ButtonType FlashesFor => HUD.FlashingButtonEvent.ButtonType.Map;

    public void OnClick()
    {
        Flash.Flashing = false;
        _sceneManager.Required.ShowOverWorldMap(() => LevelMapManager.CloseMap(animate: false));
    }
}
