namespace Bramblemane.Game;

/// <summary>Shows an amount of one currency, and nothing for a price that is not asked in it.</summary>
[OnRectangle]
public sealed class PriceLabel : Component
{
    [Inject]
    private HappeningManager _happeningManager = null!;

    [Required]
    [Authored]
    private Image _icon = null!;

    [Required]
    [Authored]
    private Label _amount = null!;

    [Authored]
    public CurrencyType Currency { get; private set; }

    public Rgba Color
    {
        set => _amount.Color = value;
    }

    public void Show(Price price, int count = 1)
    {
        SceneObject.ActiveSelf = price.IsAskedIn(Currency);
        _amount.Text = $"{price.In(Currency) * count}";
        if (Currency == CurrencyType.Event && _happeningManager.EventToken is { } token)
        {
            _icon.ShowPictureOf(token);
        }
    }
}
