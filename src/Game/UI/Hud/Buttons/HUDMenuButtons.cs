namespace Bramblemane.Game;

/// <summary>A HUD button that opens the game menu and flashes when there is something new in it.</summary>
public abstract class HUDMenuButton : HUDComponent
{
    private static readonly Injected<UIManager> UIManager = new();

    private readonly FlashRequest _flash;

    [Required]
    [Authored]
    private WindowHandle _gameMenu = null!;

    protected HUDMenuButton() => _flash = new FlashRequest(this);

    public void OnClick()
    {
        _flash.Flashing = false;
        UIManager.Required.OpenWindow(_gameMenu);
    }

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        _flash.OnShown();
    }

    public override void Hide(bool instantTransition = false)
    {
        _flash.OnHiding();
        base.Hide(instantTransition);
    }

    protected override void SubscribeToEvents() => this.ListenWhileEnabled<HUD.FlashingButtonEvent>(OnFlashingButtonEvent);

    private void OnFlashingButtonEvent(HUD.FlashingButtonEvent request)
    {
        if (request.Type == HUD.FlashingButtonEvent.ButtonType.Hamburger)
        {
            _flash.FlashButton();
        }
    }
}

/// <summary>Opens the game menu.</summary>
public sealed class HUDHamburgerButton : HUDMenuButton;

/// <summary>Opens the game menu where nothing but the settings matters yet.</summary>
public sealed class HUDSettingsButton : HUDMenuButton;
