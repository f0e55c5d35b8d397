/*
 * Shows one currency bundle and passes a click on to whoever made the card. Setup fills in what
 * stays the same, then calls UpdateOffersIndicator for the amounts, the pip and the waiting time.
 * The free card repeats that second part on every step, so it changes by itself when the wait is
 * over; a paid card is not refreshed that way. Setup must come before a click or a refresh, as
 * both need the bundle.
 */
namespace Bramblemane.Game;

/// <summary>The card of a pack of gems or coins. That of the free gems counts down to the next ones.</summary>
[OnRectangle]
public sealed class IAPCurrencyButton : Component
{
    [Authored]
    [Required]
    private Image _thumbnailImage = null!;

    [Authored]
    [Required]
    private Label _nameText = null!;

    [Authored]
    [Required]
    private MoneyRow _content = null!;

    [Authored]
    [Required]
    private SceneObject _priceTag = null!;

    [Authored]
    [Required]
    private Label _priceText = null!;

    /// <summary>Stands beside a price in gems.</summary>
    [Authored]
    [Required]
    private SceneObject _gemIcon = null!;

    /// <summary>Says how much more than the smallest pack it gives for its price.</summary>
    [Authored]
    [Required]
    private Label _valueText = null!;

    [Authored]
    [Required]
    private OffersIndicator _offersIndicator = null!;

    [Authored]
    [Required]
    private Image _tagBackground = null!;

    [Authored]
    [Required]
    private IAPItemTagAssetMap _tagBackgroundAssetMap = null!;

    [Authored]
    [Required]
    private Image _tagIcon = null!;

    [Authored]
    [Required]
    private IAPItemTagAssetMap _tagAssetMap = null!;

    [Authored]
    [Required]
    private Sprite _freeBackgroundSprite = null!;

    [Authored]
    [Required]
    private SceneObject _timeFrameTag = null!;

    [Authored]
    [Required]
    private Label _timeFrameText = null!;

    [Sibling]
    private Image _ground = null!;

    [Sibling]
    private Button _button = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private IAPItemBundle? _bundle;
    private Action? _onClick;
    private bool _isFree;

    /// <summary>
    /// A paid card never counts as claimed, whatever the state of the daily gift.
    /// </summary>
    public bool IsClaimed => _isFree && !_iapManager.CanCollectDailyCurrency;

    public void Setup(IAPItemBundle bundle, Action onClick)
    {
        (_bundle, _onClick, _isFree) = (bundle, onClick, bundle == _iapManager.DailyCurrencyBundle);
        _thumbnailImage.LoadThumbnail(bundle);
        _nameText.Text = bundle.DisplayName;
        _priceText.Text = _iapManager.GetLocalizedPrice(bundle);
        _gemIcon.ActiveSelf = !bundle.IsRealMoney;
        // Whole hundreds are dropped: a Value of 125 gives "+25%", while 100 leaves 0 and so an
        // empty text.
        var bonus = bundle.Value % 100;
        _valueText.ShowText(bonus > 0 ? $"+{bonus}%" : "");
        _tagBackground.SceneObject.ActiveSelf = bundle.Tag != IAPItemTag.None;
        // The maps are asked for a sprite only when there is a tag; without one the background is
        // already switched off.
        if (bundle.Tag != IAPItemTag.None)
        {
            _tagBackground.Sprite = _tagBackgroundAssetMap.GetByType(bundle.Tag);
            _tagIcon.Sprite = _tagAssetMap.GetByType(bundle.Tag);
        }

        if (_isFree)
        {
            _ground.Sprite = _freeBackgroundSprite;
        }

        UpdateOffersIndicator();
    }

    /// <summary>Shows what may change while the card is in view: whether the free gems can be had, and how many they are.</summary>
    public void UpdateOffersIndicator()
    {
        // The free card is recognised by DailyCurrencyBundle but takes its amounts from
        // ActiveDailyCurrencyBundle, read anew each time because that one may change.
        var given = _isFree ? _iapManager.ActiveDailyCurrencyBundle! : _bundle!;
        _content.SetCurrency((int)given.CurrencyHard, (int)given.CurrencySoft);
        _offersIndicator.SetState(_isFree && !IsClaimed ? OffersIndicator.State.IconUpdated : OffersIndicator.State.None);
        // A claimed card loses its price and cannot be clicked; the time tag takes the price's
        // place.
        _priceTag.ActiveSelf = _button.Interactable = !IsClaimed;
        _timeFrameTag.ActiveSelf = IsClaimed;
        if (IsClaimed)
        {
            var left = _iapManager.TimeLeftUntilCanCollect;
            // The largest unit that is reached at least once picks the text: 90 minutes are 1.5
            // hours and take the hours text, 45 seconds the seconds text. The whole hours are
            // passed separately, since the hours part of a time span starts again at 24: 25 hours
            // arrive as 25, not 1.
            var format = left.TotalHours >= 1 ? LocalizationEnum.STORE_TIME_HOURS
                : left.TotalMinutes >= 1 ? LocalizationEnum.STORE_TIME_MINUTES
                : LocalizationEnum.STORE_TIME_SECONDS;
            _timeFrameText.Text = _localizationManager.Get(format, left, (int)left.TotalHours);
        }
    }

    public bool HasThumbnailLoaded() => _thumbnailImage.Enabled;

    public void OnClick()
    {
        _iapManager.SetSeen(_bundle!);
        _onClick!();
    }

    protected override void OnStep()
    {
        if (_isFree)
        {
            UpdateOffersIndicator();
        }
    }
}
