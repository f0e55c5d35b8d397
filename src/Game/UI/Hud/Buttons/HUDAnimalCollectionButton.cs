namespace Bramblemane.Game;

/// <summary>Opens the game menu at the player's animals.</summary>
public sealed class HUDAnimalCollectionButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenu = null!;

    /// <summary>A new player is spared it until the first horse.</summary>
    public override bool ConditionsFulfilled => _userManager.LocalUser is not { IsLoaded: true, Horses.Befriended.Count: 0 };

    public void OnClick()
    {
        Flashing = false;
        _uiManager.OpenWindow<GameMenuWindow>(_gameMenu, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Collections);
    }

    /// <summary>The first horse is named in a window, after which the HUD asks again by itself.</summary>
    protected override void SubscribeToEvents()
    {
    }
}
