namespace Bramblemane.Game;

/// <summary>Opens the game menu at the player's animals.</summary>
public sealed class HUDAnimalCollectionButton : HUDComponent
{
    private readonly Injected<UIManager> _uiManager = new();

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenu = null!;

    public void OnClick()
    {
        Get<UIStandardButton>()?.Flashing = false;
        _uiManager.Required.OpenWindow<GameMenuWindow>(_gameMenu, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Collections);
    }
}
