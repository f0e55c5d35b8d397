/*
 * Carries one purchase from choice to outcome. Setup has to come before Initialize, which reads
 * the offer made there and hooks the slider, so that each change of count redraws the prices. A
 * currency button leads to Buy, which either turns to OfferMore when the money is short, or asks
 * the server and ends in ShowOutcome. While the server is being asked, one flag blocks both a
 * second purchase and closing.
 */
namespace Bramblemane.Game;

/// <summary>Asks how many of an item and in which currency, and buys them. Its opener reads <see cref="BuySuccess"/> when it closes.</summary>
public sealed class StoreBuyWindow : Window
{
    private const float UnaffordableAlpha = 0.5f;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    /// <summary>Each stands on the button that pays in its currency.</summary>
    [Authored]
    private PriceLabel[] _priceButtons = [];

    [Authored]
    private Rgba _tooExpensiveColor = new(1, 0, 0);

    [Required]
    [Authored]
    private SceneObject _containerSlider = null!;

    [Required]
    [Authored]
    private Label _textSlider = null!;

    [Required]
    [Authored]
    private UISlider _slider = null!;

    [Required]
    [Authored]
    [Opens<ConfirmationWindow>]
    private WindowHandle _buyFailedHandle = null!;

    [Required]
    [Authored]
    [Opens<StoreBuySuccessWindow>]
    private WindowHandle _buySuccessHandle = null!;

    [Required]
    [Authored]
    private LocalizationKey _purchaseFailedHeader = null!;

    [Required]
    [Authored]
    private LocalizationKey _purchaseFailedGeneric = null!;

    /// <summary>Said when there is no offer of more money to show instead.</summary>
    [Required]
    [Authored]
    private LocalizationKey _purchaseFailedTooExpensive = null!;

    private VendorOffer _offer = null!;
    private bool _isBuyInProgress;

    /// <summary>
    /// Stays false until a purchase has succeeded, and is set before the outcome is shown, so
    /// whoever reads it on closing gets the final answer.
    /// </summary>
    public bool BuySuccess { get; private set; }

    public bool IsBuyingHairDye => _offer.IsHairDye;

    private int Count => _slider.Value;

    public void Setup(AssetDBEntryAsset itemToBuy) => _offer = new VendorOffer(itemToBuy);

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _itemView.Setup(_offer.Item);
        // The &= can only hide: a slider already switched off stays off, even for an item that can
        // be bought in numbers.
        _containerSlider.ActiveSelf &= _offer.CanBuyMultiple;
        // Hooked up before the value is set, so that a change raised by that assignment already
        // draws the prices.
        _slider.OnValueChanged += _ => UpdateCounter();
        _slider.Value = _slider.MinValue;
    }

    /// <summary>Refused while the server is being asked.</summary>
    public override void Close()
    {
        if (!_isBuyInProgress)
        {
            base.Close();
        }
    }

    public void DisableBuyMultiple() => _containerSlider.ActiveSelf = false;

    public void OnMinCounter() => _slider.Value--;

    public void OnMaxCounter() => _slider.Value++;

    public void OnSoftCurrency() => Buy(CurrencyType.Soft);

    public void OnHardCurrency() => Buy(CurrencyType.Hard);

    public void OnEventCurrency() => Buy(CurrencyType.Event);

    private void UpdateCounter()
    {
        _textSlider.Text = $"X {Count}";
        foreach (var button in _priceButtons)
        {
            var canAfford = _offer.CanAfford(button.Currency, Count);
            button.Show(_offer.Price, Count);
            // The two kinds of item show a lack of money differently. One that can be bought in
            // numbers keeps an opaque button and gets its amount in the warning colour; one sold
            // singly keeps a white amount and has its button faded to 0.5.
            button.Color = canAfford || !_offer.CanBuyMultiple ? Rgba.White : _tooExpensiveColor;
            button.Get<Image>()?.Color = Rgba.White with { A = canAfford || _offer.CanBuyMultiple ? 1 : UnaffordableAlpha };
        }
    }

    private void Buy(CurrencyType currency)
    {
        // BuySuccess is tested too, because this window stays open beneath the success window and
        // a press there must not buy again.
        if (_isBuyInProgress || BuySuccess)
        {
            return;
        }

        if (!_offer.CanAfford(currency, Count))
        {
            OfferMore(currency);
            return;
        }

        _isBuyInProgress = true;
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _offer.Buy(currency, Count, success =>
        {
            spinner.OrNone()?.Close();
            (_isBuyInProgress, BuySuccess) = (false, success);
            // The window may be gone when the answer comes; the result is still recorded, but
            // nothing more is opened.
            if (!HasClosed && !IsDestroyed)
            {
                ShowOutcome();
            }
        });
    }

    private void ShowOutcome()
    {
        if (BuySuccess)
        {
            // Success closes this window along with its message, whereas a failure leaves it open
            // for another try.
            _uiManager.OpenWindow<StoreBuySuccessWindow>(_buySuccessHandle, window => window.Setup(_offer.Item)).OnWindowClosed += _ => Close();
        }
        else
        {
            ShowFailure(_purchaseFailedGeneric);
        }
    }

    private void OfferMore(CurrencyType currency)
    {
        // The offer is sought for the full cost, not for what is missing: a price of 30 and a
        // count of 4 ask for 120.
        var source = currency == CurrencyType.Event
            ? OpenGetEventCurrencyWindow()
            : _dialogueManager.OpenCheapestCurrencyPackageWindow(currency, _offer.Price.In(currency) * Count);
        if (source is null)
        {
            ShowFailure(_purchaseFailedTooExpensive);
        }
        else
        {
            // The player may have more money now, so the colours are worked out again.
            source.OnWindowClosed += _ => UpdateCounter();
        }
    }

    /// <summary>
    /// Null without a token happening or without a community quest in it, which OfferMore turns
    /// into the too expensive message.
    /// </summary>
    private Window? OpenGetEventCurrencyWindow() => _happeningManager.TokenHappening is { CommunityQuest: { } quest } happening
        ? _uiManager.OpenWindow<CommunityQuestWindowBase>(
            quest.QuestWindow, window => window.Setup(quest, _happeningManager.TimeLeftAsString(happening), quest.CollectedTokens(happening)))
        : null;

    private void ShowFailure(LocalizationKey body) => _uiManager.OpenWindow<ConfirmationWindow>(_buyFailedHandle, window =>
    {
        window.CanCloseWithBackButton = true;
        window.Setup(_purchaseFailedHeader.Text, body.Text);
    });
}
