/*
 * Lays out a window for one IAPItem and carries its purchase from the click to the answer. Setup
 * stores the item and then runs the layout steps in a fixed order, and subclasses replace single
 * steps. Both buy buttons go through BeginPurchase, which raises _isBuyInProgress and returns the
 * action that must later be called with the result. While that flag is up, Close does nothing and
 * further clicks on the buy buttons are ignored. OnStep keeps the countdown going for a product
 * with an end time.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Shows one product closely and sells it, for gems or at the purchase desk. Each kind of product overrides steps of the layout.</summary>
public abstract class IAPBuyWindow : Window
{
    [Sibling]
    protected IAPBuyView View = null!;

    [Inject]
    protected UIManager UIManager = null!;

    [Inject]
    protected UserManager UserManager = null!;

    [Inject]
    protected IAPManager IAPManager = null!;

    [Inject]
    protected DialogueManager DialogueManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private IAPManager.PurchaseType _purchaseType = IAPManager.PurchaseType.Shop;
    private bool _isBuyInProgress;
    /// <summary>
    /// True only while a countdown runs; UpdateTimer clears it at zero, so OnStep then stops
    /// refreshing the text.
    /// </summary>
    private bool _updateTime;

    public IAPItem IapItem { get; private set; } = null!;

    /// <summary>For the opener to read when the window closes.</summary>
    public bool BuySuccess { get; private set; }

    /// <summary>Ties together what is reported of one pop-up; empty when the player opened the window.</summary>
    protected string PopupId { get; private set; } = "";

    /// <summary>Items that are listed below the description.</summary>
    protected IEnumerable<(AssetDBEntryAsset Item, int Count)> Rewards { get; set; } = [];

    /// <summary>
    /// UTC ticks at which the offer ends; zero means that it has no end, and the timer stays
    /// hidden.
    /// </summary>
    protected virtual long EndTimeTicks => 0;

    protected virtual int Value => 0;

    protected virtual int MoneyRewardHard => 0;

    protected virtual int MoneyRewardSoft => 0;

    /// <summary>The price in gems of a product whose own price is in real money.</summary>
    protected virtual int HardCurrencyPriceOverride => 0;

    /// <summary>
    /// Zero in the override means that there is none, so the item's own price counts, with any
    /// fraction cut off by the cast.
    /// </summary>
    private int HardCurrencyPrice => HardCurrencyPriceOverride != 0 ? HardCurrencyPriceOverride : (int)IapItem.Price;

    public void Setup(IAPItem iapItem, IAPManager.PurchaseType purchaseType)
    {
        _purchaseType = purchaseType;
        // The id has to be set before the layout runs and before Initialize reports the opening,
        // since an override of ReportOpening may choose its event by it.
        PopupId = purchaseType == IAPManager.PurchaseType.Popup ? Guid.NewGuid().ToString() : "";
        Setup(iapItem);
    }

    /// <summary>
    /// An override that fills Rewards must do so before it calls this, because SetupRewardItems
    /// reads them here. IapItem comes first since the steps below read it.
    /// </summary>
    public virtual void Setup(IAPItem iapItem)
    {
        IapItem = iapItem;
        SetupTitle();
        SetupCategoryIcon();
        SetupTimer();
        SetupRarity();
        SetupBody();
        SetupRewardItems();
        SetupImage();
        SetupValue();
        View.Money.SetCurrency(MoneyRewardHard, MoneyRewardSoft);
        SetupButtons();
    }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        ReportOpening();
    }

    /// <summary>It stays while a purchase is under way.</summary>
    public override void Close()
    {
        // A refused call leaves HasClosed as it was, so an override that acts on closing has to
        // compare it before and after.
        if (!_isBuyInProgress)
        {
            AnalyticsHelper.Event(Events.IAP.BuyWindowClose);
            base.Close();
        }
    }

    public void DisableWindowClosing() => View.CloseCross.ActiveSelf = false;

    public void OnClickedBuyHardCurrencyButton()
    {
        if (_isBuyInProgress)
        {
            return;
        }

        // The price is read once, so the amount checked, sent to the server and taken off is the
        // same. A balance equal to the price is enough: with 50 gems and a price of 50 the
        // purchase goes ahead and leaves 0.
        var (price, currency) = (HardCurrencyPrice, UserManager.LocalUser.Currency);
        if (currency.Hard < price)
        {
            DialogueManager.OpenCheapestCurrencyPackageWindow(CurrencyType.Hard, price);
            return;
        }

        AnalyticsHelper.TransactionStarted(IapItem.Id);
        var onAnswer = BeginPurchase();
        _backendManager.BuyItem(IapItem.Id, price, CurrencyCodes.Hard, IAPManager.ActiveIAPStore, error =>
        {
            // The account has paid, whether or not this window is still there.
            if (error.Length == 0)
            {
                // The local balance is lowered by the price and not reloaded: 120 gems less a
                // price of 50 shows 70. It is read anew here, so a change made while the server
                // was answering is kept.
                currency.UpdateHard(currency.Hard - price);
                HardCurrencyPurchaseCompleted();
                AnalyticsHelper.TransactionSuccessful(IapItem.Id, price, _purchaseType.ToString());
            }
            else
            {
                AnalyticsHelper.TransactionFailed(IapItem.Id, error);
            }

            // This comes last because it may close the window. HardCurrencyPurchaseCompleted can
            // therefore take HasClosed as a sign that the window was gone before the answer came.
            onAnswer(error);
        });
    }

    public void OnClickedBuyRealMoneyButton()
    {
        if (!_isBuyInProgress)
        {
            BuyWithRealMoney(BeginPurchase());
        }
    }

    /// <summary>
    /// An override takes over the duty to call onAnswer, for until then the spinner stays and the
    /// window cannot be closed.
    /// </summary>
    protected virtual void BuyWithRealMoney(Action<string?> onAnswer) => IAPManager.BuyProductID(IapItem.Id, _purchaseType, PopupId, onAnswer);

    /// <summary>Shows what the server has put into the account; the price has been taken off already.</summary>
    protected virtual void HardCurrencyPurchaseCompleted()
    {
    }

    protected virtual void ReportOpening() => AnalyticsHelper.Event(Events.IAP.BuyWindowOpen, (Keys.Id, GetType().Name));

    protected virtual void SetupTitle() => View.Title.Text = IapItem.DisplayName;

    protected virtual Sprite? GetCategoryIcon() => null;

    protected virtual void SetupRarity() => View.Rarity.SceneObject.ActiveSelf = false;

    protected virtual void SetupBody() => View.Description.ShowText(IapItem.Description);

    protected abstract void SetupImage();

    protected virtual void SetupButtons()
    {
        View.CancelButton.SceneObject.ActiveSelf = true;
        // The template's buttons start switched off, so each branch only switches on what it
        // needs. Ownership is tested first, so a consumable that is already owned shows no price;
        // an item that fits no branch leaves just the cancel button.
        if (IapItem is IAPConsumable consumable && IAPManager.IsOwned(consumable))
        {
            View.DisabledButton.SceneObject.ActiveSelf = true;
        }
        else if (IapItem.CurrencyCode == CurrencyCodes.Hard)
        {
            ShowButton(View.HardCurrencyButton, IapItem.IsFree ? _localizationManager.Get(LocalizationEnum.STORE_CLAIM) : $"{HardCurrencyPrice}");
        }
        else if (IapItem.IsRealMoney)
        {
            ShowButton(View.RealMoneyButton, IAPManager.GetLocalizedPrice(IapItem));
        }
    }

    protected static void ShowButton(Button button, string text)
    {
        button.SceneObject.ActiveSelf = true;
        button.SceneObject.RequireInChildren<Label>(inactiveToo: true).Text = text;
    }

    protected override void OnStep()
    {
        if (_updateTime)
        {
            UpdateTimer();
        }
    }

    /// <summary>
    /// Null keeps the sprite that the template came with.
    /// </summary>
    private void SetupCategoryIcon() => View.CategoryIcon.Sprite = GetCategoryIcon() ?? View.CategoryIcon.Sprite;

    private void SetupTimer()
    {
        View.Timer.SceneObject.ActiveSelf = _updateTime = EndTimeTicks > 0;
        // Fills in the text at once instead of at the next step. Without an end time this does
        // nothing, and the buy buttons keep their state.
        OnStep();
    }

    private void UpdateTimer()
    {
        // An end that has passed is held at zero, so the remaining time is never negative.
        var left = new TimeSpan(Math.Max(0, EndTimeTicks - _timeManager.UtcNowTicks()));
        // One comparison sets the flag and both buttons, so an offer cannot be bought from here
        // once its time is up. The text below relies on the flag: 1 day 3 hours picks the days
        // text, 3 hours 10 minutes the hours text, 40 seconds the minutes text, and zero the
        // expired text.
        View.HardCurrencyButton.Interactable = View.RealMoneyButton.Interactable = _updateTime = left > TimeSpan.Zero;
        View.Timer.Text = _localizationManager.Get(
            left.Days > 0 ? LocalizationEnum.STORE_EXPIRES_DAYS
            : left.Hours > 0 ? LocalizationEnum.STORE_EXPIRES_HOURS
            : _updateTime ? LocalizationEnum.STORE_EXPIRES_MINUTES
            : LocalizationEnum.STORE_OFFER_EXPIRED,
            left);
    }

    /// <summary>
    /// Value is divided by 100 and rounded up, so 250 is shown as 3 and 300 also as 3. Zero or less
    /// gives an empty text.
    /// </summary>
    private void SetupValue() =>
        View.Value.ShowText(Value > 0 ? _localizationManager.Get(LocalizationEnum.STORE_VALUE, (int)Math.Ceiling(Value / 100.0)) : "");

    private void SetupRewardItems()
    {
        View.RewardsParent.SceneObject.ActiveSelf = Rewards.Any();
        foreach (var (item, count) in Rewards)
        {
            View.RewardTemplate.Instantiate(View.RewardsParent).Require<UIItemController>().Setup(item, count);
        }
    }

    /// <summary>Covers the window until the action that it returns is told how the purchase went.</summary>
    private Action<string?> BeginPurchase()
    {
        _isBuyInProgress = true;
        var spinner = DialogueManager.ShowLoadingSpinner();
        return error =>
        {
            spinner?.Close();
            // The flag must fall before Close is called below, or Close would refuse.
            _isBuyInProgress = false;
            // After a cancelled purchase the window stays open without a message, and the player
            // may try again.
            if (HasClosed || error == IAPManager.Cancelled)
            {
                return;
            }

            // The gem path reports success as an empty string, while the action also accepts null,
            // so both count as success.
            BuySuccess = string.IsNullOrEmpty(error);
            if (BuySuccess)
            {
                Close();
            }
            else
            {
                UIManager.OpenWindow<TextAndOkButtonWindow>(View.BuyFailedHandle, window =>
                    window.Setup(_localizationManager.Get(LocalizationEnum.STORE_FAILED_TITLE), _localizationManager.Get(LocalizationEnum.STORE_FAILED)));
            }
        };
    }
}
