namespace Bramblemane.Game;

/// <summary>Opens the map of the area, where there is one. When it flashes, it hands that on to the button of the overworld's map.</summary>
public sealed class HUDLevelMapButton : HUDUnlockedMapButton
{
    public override bool ConditionsFulfilled => base.ConditionsFulfilled && LevelMapManager.HasMap;

    protected override HUD.FlashingButtonEvent.ButtonType FlashesFor => HUD.FlashingButtonEvent.ButtonType.LevelMap;

    protected override bool FlashesOnUnlock => !LevelMapManager.IsShowing;

    public void OnClick()
    {
        var wasFlashing = Flashing;
        Flashing = false;
        if (LevelMapManager.IsOpen)
        {
            LevelMapManager.CloseMap(animate: true);
        }
        else
        {
            LevelMapManager.OpenMap(highlightWorldMap: wasFlashing);
        }
    }
}
