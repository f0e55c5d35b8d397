/*
 * Fills itself from an offer and, when the player accepts, has the pass manager unlock it. Setup
 * must come before ButtonYes, because the rewards presented afterwards are taken from the stored
 * offer. The answer arrives in a callback, which removes the spinner and then either reports the
 * failure or closes this window and opens the reward sequence.
 */
namespace Bramblemane.Game;

/// <summary>Offers all that is left of a season that has ended, for gems.</summary>
public sealed class AdventurePassExpiredOfferWindow : Window
{
    [Authored]
    [Required]
    private Label _titleText = null!;

    [Authored]
    [Required]
    private MoneyRow _money = null!;

    [Authored]
    [Required]
    private Label _priceText = null!;

    [Authored]
    [Required]
    private Transform _itemsContainer = null!;

    [Authored]
    [Required]
    private Template _itemTemplate = null!;

    [Authored]
    [Required]
    private Image _passImage = null!;

    [Authored]
    [Required]
    [Opens<AdventurePassRewardSequenceWindow>]
    private WindowHandle _rewardSequenceHandle = null!;

    [Authored]
    [Required]
    [Opens<TextAndOkButtonWindow>]
    private WindowHandle _failureHandle = null!;

    [Authored]
    [Required]
    private LocalizationKey _purchaseFailedHeader = null!;

    [Authored]
    [Required]
    private LocalizationKey _errorKey = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    /// <summary>
    /// Read again after the purchase, so that the gifts presented are those of the offer on
    /// display.
    /// </summary>
    private ExpiredPassOffer _offer = null!;

    public void Setup(ExpiredPassOffer offer)
    {
        _offer = offer;
        _titleText.Text = offer.ExpiredPass.Title;
        _priceText.Text = $"{offer.Price}";
        _money.SetCurrency(offer.HardCurrencyToGet, offer.SoftCurrencyToGet);
        _passImage.LoadImage(offer.ExpiredPass.Thumbnail);
        foreach (var (item, count) in offer.ItemsToGet)
        {
            _itemTemplate.Instantiate(_itemsContainer).Require<UIItemController>().Setup(item, count);
        }
    }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
    }

    public void ButtonYes()
    {
        var spinner = _dialogueManager.ShowLoadingSpinner();
        // The answer may come after this window has closed, so the callback can't assume that it
        // is still on screen.
        _adventurePassManager.UnlockExpiredAdventurePass((success, error) =>
        {
            // Comes before every early return, so that the spinner goes away whatever the answer
            // is.
            spinner?.Close();
            // With the window gone, neither the error nor the gifts are presented; the unlocking
            // itself was up to the manager and is not affected.
            if (HasClosed)
            {
                return;
            }

            if (!success)
            {
                // This window stays open beneath the message, so the player can try again.
                _uiManager.OpenWindow<TextAndOkButtonWindow>(_failureHandle, window => window.Setup(_purchaseFailedHeader.Text, _errorKey.Format(error)));
                return;
            }

            Close();
            _uiManager.OpenWindow<AdventurePassRewardSequenceWindow>(_rewardSequenceHandle)
                .AddGifts(_offer.ItemsToGet, _offer.HardCurrencyToGet, _offer.SoftCurrencyToGet);
        });
    }
}
