namespace Bramblemane.Game;

/// <summary>Stands in the scene of the overworld's map, and keeps the map's HUD open for as long as that scene is there.</summary>
public sealed class OverWorldMapCameraController : Component
{
    private readonly Injected<UIManager> _uiManager = new();

    [Required]
    [Authored]
    private HUDHandle? _mapHud;

    protected override void OnWake() => this.Listen<Scenes.OverworldMapChangedEvent>(OnOverworldMapChangedEvent);

    protected override void OnDestroy() => _uiManager.Get.OrNone()?.CloseHUD(_mapHud!);

    /// <summary>The scene starts before this news, which hides every HUD that is open by then.</summary>
    private void OnOverworldMapChangedEvent(Scenes.OverworldMapChangedEvent changed)
    {
        if (changed.Opened)
        {
            _uiManager.Required.OpenHUD(_mapHud!, HUD.State.OverworldMap);
        }
    }
}
