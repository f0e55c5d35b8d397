using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Keeps a label at one of the player's balances. After a celebrated purchase the money flies into it.</summary>
[OnRectangle]
public sealed class UITieToCurrency : Component
{
    [Authored]
    [Required]
    private Label _textField = null!;

    [Authored]
    private bool _tieToHardCurrency;

    [Authored]
    private bool _tieToSoftCurrency;

    /// <summary>Such a counter is there only during a happening that has tokens.</summary>
    [Authored]
    private bool _tieToEventCurrency;

    /// <summary>Shows the token of the happening.</summary>
    [Authored]
    private Image? _icon;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    private bool _doAnimate;

    public int Amount
    {
        get;
        set
        {
            field = value;
            _textField.Text = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    protected override void OnStart()
    {
        var user = _userManager.LocalUser;
        Amount = !user.IsLoaded ? 0
            : _tieToEventCurrency ? user.Currency.Event
            : _tieToSoftCurrency ? user.Currency.Soft
            : _tieToHardCurrency ? user.Currency.Hard
            : 0;
        if (_tieToEventCurrency)
        {
            ShowEventToken();
        }

        // Also while a window hides it: the balance must be right when it shows again.
        this.Listen<Player.CurrencyChangedEvent>(OnAmountChanged);
        this.Listen<UI.WindowChangedEvent>(OnWindowChanged);
    }

    private void ShowEventToken()
    {
        var token = _happeningManager.EventToken;
        SceneObject.ActiveSelf = token is not null;
        if (token is not null)
        {
            _icon?.ShowPictureOf(token);
        }
    }

    private void OnAmountChanged(Player.CurrencyChangedEvent changed)
    {
        var isTied = changed.Type switch
        {
            CurrencyType.Hard => _tieToHardCurrency,
            CurrencyType.Soft => _tieToSoftCurrency,
            CurrencyType.Event => _tieToEventCurrency,
            _ => false,
        };
        if (isTied)
        {
            _doAnimate = Amount < changed.NewValue;
            Amount = changed.NewValue;
        }
    }

    private void OnWindowChanged(UI.WindowChangedEvent changed)
    {
        if (_doAnimate && changed.Type == UI.WindowChangedEvent.EventType.Closed
            && changed.Window.Template?.Pattern.Get<IAPPurchaseCelebrationWindow>() is not null
            && Get<UIParticleAnimation>() is { IsActiveAndEnabled: true } flight)
        {
            _doAnimate = false;
            flight.Play();
        }
    }
}
