/*
 * Fills one offer card with its texts, picture, contents and price, and keeps its countdown
 * running. Setup writes everything once from the bundle and keeps the bundle and the click
 * callback; after that only the time text follows by itself, through OnStep. OnClick reports the
 * offer as seen and then runs the callback, so Setup must come before any click. A change of the
 * offer's state shows only after another Setup.
 */
namespace Bramblemane.Game;

/// <summary>The card of a special offer.</summary>
[OnRectangle]
public sealed class IAPOfferButton : Component
{
    /// <summary>The number by which offers ask for this kind of card.</summary>
    public int LayoutId;

    [Authored]
    [Required]
    private LocalizationKey _boosterKey = null!;

    [Authored]
    [Required]
    private Label _displayNameText = null!;

    [Authored]
    [Required]
    private Label _priceText = null!;

    /// <summary>Takes the place of the price while the offer cannot be bought.</summary>
    [Authored]
    [Required]
    private Label _stateText = null!;

    [Authored]
    [Required]
    private Label _boosterText = null!;

    [Authored]
    [Required]
    private SceneObject _booster = null!;

    [Authored]
    [Required]
    private Label _timeFrameText = null!;

    [Authored]
    [Required]
    private SceneObject _timeFrame = null!;

    [Authored]
    [Required]
    private Image _picture = null!;

    [Authored]
    [Required]
    private MoneyRow _content = null!;

    /// <summary>The ground of an offer that is to stand out.</summary>
    [Authored]
    [Required]
    private Sprite _highlight = null!;

    [Sibling]
    private IAPSpecialOfferLayout _layout = null!;

    [Sibling]
    private Image _ground = null!;

    [Sibling]
    private Button _button = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private SpecialOfferBundle? _bundle;
    private Action? _onClick;

    public void Setup(SpecialOfferBundle bundle, Action onClick)
    {
        (_bundle, _onClick) = (bundle, onClick);
        _displayNameText.Text = bundle.DisplayName;
        _picture.LoadThumbnail(bundle);
        _layout.Setup(bundle);
        _content.SetCurrency((int)bundle.CurrencyHard, (int)bundle.CurrencySoft);
        _booster.ActiveSelf = bundle.Value > 0 && !bundle.IsUnavailable;
        // The value is shown in hundreds, rounded up: 250 becomes 2.5 and then 3. Dividing by
        // 100.0 keeps the fraction that integer division would drop before the rounding.
        _boosterText.Text = _boosterKey.Format((int)Math.Ceiling(bundle.Value / 100.0));
        if (bundle.HighlightOffer)
        {
            _ground.Sprite = _highlight;
        }

        _timeFrame.ActiveSelf = bundle.HasTimeFrame;
        UpdateTimeFrame();
        _button.Interactable = !bundle.IsUnavailable;
        _priceText.Text = _iapManager.GetLocalizedPrice(bundle);
        // The parent is switched, not the label, so that anything beside the price goes with it.
        _priceText.Transform.Parent!.SceneObject.ActiveSelf = !bundle.IsUnavailable;
        _stateText.ShowText(bundle.IsUnavailable ? StateText(bundle) : "");
    }

    public void UpdateTimeFrame()
    {
        // A step may come before Setup, when there is no bundle. An offer that does not run out
        // has an end of 0 and would read as already over.
        if (_bundle is { HasTimeFrame: true })
        {
            // Past the end the difference is negative, and Max holds the display at zero.
            var left = new TimeSpan(Math.Max(0, _bundle.EndTimeTicks - _timeManager.UtcNowTicks()));
            _timeFrameText.Text = _localizationManager.Get(LocalizationEnum.STORE_TIME_DAYS_TO_SECONDS, left);
        }
    }

    public void OnClick()
    {
        _iapManager.SetSeen(_bundle!);
        _onClick!();
    }

    protected override void OnStep() => UpdateTimeFrame();

    /// <summary>
    /// Setup asks only for an unavailable offer, so the last arm answers for Expired and not for
    /// Pending or Active.
    /// </summary>
    private string StateText(SpecialOfferBundle bundle) => bundle.State switch
    {
        IAPSpecialOfferState.LevelLocked => _localizationManager.Get(LocalizationEnum.STORE_LEVEL_LOCKED),
        IAPSpecialOfferState.TimeLocked => _localizationManager.Get(LocalizationEnum.STORE_TIME_LOCKED),
        IAPSpecialOfferState.Purchased => _localizationManager.Get(LocalizationEnum.STORE_PURCHASED),
        _ => _localizationManager.Get(LocalizationEnum.STORE_EXPIRED),
    };
}
