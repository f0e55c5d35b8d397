namespace Bramblemane.Game;

/// <summary>Lets buttons do to the area's HUD what the story does, so that it can be looked at.</summary>
public sealed class GalleryHUD : Component
{
    [Required]
    public LocalizationKey? News;

    private static HUD HUD => Core.Require<UIManager>().GetHUD(GameLevel.Instance!.SceneInformation!.HUD!)!;

    public void Show(HUD.State state) => HUD.SetState(state);

    public void ShowLevelMap() => Core.Require<LevelMapManager>().OpenMap(highlightWorldMap: false);

    public void ShowOverworldMap() => Core.Require<SceneManager>().ShowOverWorldMap();

    public void Flash() => EventManager<HUD.FlashingButtonEvent>.Invoke(new(HUD.FlashingButtonEvent.ButtonType.Hamburger));

    public void Tell()
    {
        foreach (var element in HUD.SceneObject.GetAllInChildren<HUDComponent>())
        {
            element.ShowNotification(News!.Text);
        }
    }
}
