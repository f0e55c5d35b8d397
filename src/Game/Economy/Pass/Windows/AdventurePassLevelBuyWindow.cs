/*
 * Lets the player choose a number of levels on a slider and buys them one after another. The
 * slider's change handler writes the count and the price. OnInitiatePurchase compares the player's
 * gems with the whole price, then Buy calls itself from each successful answer until the last
 * level is bought or one fails. While this runs, _isBuyInProgress keeps the window from closing
 * and a second run from starting.
 */
namespace Bramblemane.Game;

/// <summary>Sells levels of the running season for gems. Each is a purchase of its own, so what was paid for has always been given.</summary>
public sealed class AdventurePassLevelBuyWindow : Window
{
    [Authored]
    [Required]
    private Label _priceText = null!;

    [Authored]
    [Required]
    private Label _counterText = null!;

    [Authored]
    [Required]
    private UISlider _slider = null!;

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
    private UserManager _userManager = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private bool _isBuyInProgress;

    /// <summary>
    /// True only when the last run bought every level asked for. A run that fails partway leaves it
    /// false, although the levels before the failure were bought.
    /// </summary>
    public bool BuySuccess { get; private set; }

    /// <summary>
    /// Follows the slider: at a level cost of 50 and a value of 3 it is 150.
    /// </summary>
    private int Price => _adventurePassManager.LevelCost * _slider.Value;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        // No more levels can be chosen than are left: at level 27 of 30 the limit is 3.
        _slider.MaxValue = _adventurePassManager.MaxLevel - _adventurePassManager.CurrentLevel;
        // Attached before the value is set below, so that the handler is there for that first
        // change.
        _slider.OnValueChanged += count => (_counterText.Text, _priceText.Text) = ($"X {count}", $"{Price}");
        _slider.Value = _slider.MinValue;
    }

    public override void Close()
    {
        if (!_isBuyInProgress)
        {
            base.Close();
        }
    }

    public void Change(int levels) => _slider.Value += levels;

    public void OnInitiatePurchase()
    {
        if (_userManager.LocalUser.Currency.Hard < Price)
        {
            _dialogueManager.OpenCheapestCurrencyPackageWindow(CurrencyType.Hard, Price);
        }
        else if (!_isBuyInProgress)
        {
            _isBuyInProgress = true;
            Buy(_slider.Value, _dialogueManager.ShowLoadingSpinner());
        }
    }

    /// <summary>
    /// The parameter counts the levels still to buy, the current one included. Starting with 3, a
    /// success leads to Buy(2), then Buy(1), whose success ends the run. The same spinner is handed
    /// along and closes only at the end.
    /// </summary>
    private void Buy(int levels, Window? spinner) => _adventurePassManager.PurchaseAdventurePassLevel(_adventurePassManager.LevelCost, (success, error) =>
    {
        if (success && levels > 1)
        {
            Buy(levels - 1, spinner);
            return;
        }

        spinner?.Close();
        (_isBuyInProgress, BuySuccess) = (false, success);
        if (success)
        {
            // Works only because the flag was cleared above; Close does nothing while it is set.
            Close();
        }
        else if (!HasClosed)
        {
            // Levels bought before the failure shorten the range, so it is worked out anew. The
            // slider then shows what is still missing: if the second of 3 purchases fails, that is
            // 2.
            _slider.MaxValue = _adventurePassManager.MaxLevel - _adventurePassManager.CurrentLevel;
            _slider.Value = levels;
            _uiManager.OpenWindow<TextAndOkButtonWindow>(_failureHandle, window => window.Setup(_purchaseFailedHeader.Text, _errorKey.Format(error)));
        }
    });
}
