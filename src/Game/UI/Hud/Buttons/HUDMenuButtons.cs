namespace Bramblemane.Game;

/// <summary>A HUD button that opens the game menu and flashes when there is something new in it.</summary>
public abstract class HUDMenuButton : HUDComponent
{
    private static readonly Injected<UIManager> UIManager = new();

    [Required]
    [Authored]
    private WindowHandle _gameMenu = null!;

    public void OnClick()
    {
        Flashing = false;
        UIManager.Required.OpenWindow(_gameMenu);
    }

    protected override void SubscribeToEvents() => this.ListenWhileEnabled<HUD.FlashingButtonEvent>(
        request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.Hamburger);
}

/// <summary>Opens the game menu.</summary>
public sealed class HUDHamburgerButton : HUDMenuButton;

/// <summary>Opens the game menu where nothing but the settings matters yet.</summary>
public sealed class HUDSettingsButton : HUDMenuButton;
