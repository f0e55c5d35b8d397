namespace Bramblemane.Game;

/// <summary>The map of the area the player is in, with a HUD of its own while it is open.</summary>
public sealed class LevelMap : Component
{
    private readonly Injected<UIManager> _uiManager = new();

    [Required]
    [Authored]
    private HUDHandle? _levelMapHUD;

    public bool IsOpen { get; private set; }

    public void Open()
    {
        IsOpen = true;
        _uiManager.Required.OpenHUD(_levelMapHUD!, HUD.State.LevelMap);
        EventManager<LevelMapEvent>.Invoke(new(Open: true));
    }

    public void Close()
    {
        IsOpen = false;
        _uiManager.Get?.CloseHUD(_levelMapHUD!);
        EventManager<LevelMapEvent>.Invoke(new(Open: false));
    }

    public record struct LevelMapEvent(bool Open);
}
