namespace Bramblemane.Game;

/// <summary>Leads from the map of an area back into the area.</summary>
public sealed class HUDMapCloseButton : HUDComponent
{
    private static readonly Injected<LevelMapManager> LevelMapManager = new();

    public void OnClick() => LevelMapManager.Required.CloseMap(animate: true);
}
