/*
 * Shows one of three sections: an animal, a free place or an offer to buy one. A derived card
 * names the asset sold as a place and passes its animal's summary to the protected SetupOccupied.
 * SelectCard runs the actions that the setups have added, and a card that was only set up as empty
 * has none. Buy leads to the store window, or first to an offer of gems if the user has too few.
 */
namespace Bramblemane.Game;

/// <summary>One place among the player's animals: taken, free, or for sale.</summary>
[OnRectangle]
public abstract class CollectionCardBase : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Authored]
    [Required]
    private SceneObject _occupiedParent = null!;

    [Authored]
    [Required]
    private SceneObject _emptyParent = null!;

    [Authored]
    [Required]
    private SceneObject _buyParent = null!;

    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private Label _nameText = null!;

    [Authored]
    [Required]
    private Label _breedText = null!;

    [Authored]
    [Required]
    private AnimalBadges _badges = null!;

    [Authored]
    [Required]
    private SceneObject _selectedIndicator = null!;

    [Authored]
    [Required]
    private Button _selectCardButton = null!;

    [Authored]
    [Required]
    private SceneObject _inactiveOverlay = null!;

    [Authored]
    [Required]
    private Label _buyButtonText = null!;

    [Authored]
    [Required]
    [Opens<StoreBuyWindow>]
    private WindowHandle _storeBuyWindowHandle = null!;

    private Action? _onClicked;

    /// <summary>
    /// The overlay itself holds the state, with no field beside it. The button is switched along
    /// with it, so that an inactive card cannot be pressed.
    /// </summary>
    public bool Active
    {
        get => !_inactiveOverlay.ActiveSelf;
        set => (_inactiveOverlay.ActiveSelf, _selectCardButton.Interactable) = (!value, value);
    }

    protected abstract AssetDBEntryAsset BuySlotAsset { get; }

    protected User User => _userManager.LocalUser;

    protected UIManager Windows => _uiManager;

    /// <summary>
    /// The asset needs a shopping component. The same price is shown on the card, checked in Buy
    /// and asked for in the gem offer.
    /// </summary>
    private int Price => BuySlotAsset.GetComponent<AssetDBShoppingComponent>()!.PriceHardCurrency;

    public void SetupEmpty() => ShowOnly(_emptyParent);

    public void SetupBuy(Action onClicked)
    {
        ShowOnly(_buyParent);
        _buyButtonText.Text = $"{Price}";
        // Added to the actions already there, so setting up one card twice makes a click run both.
        _onClicked += onClicked;
    }

    public void SelectCard() => _onClicked?.Invoke();

    /// <summary>A player with too few gems is offered some, and then returns to this purchase.</summary>
    public void Buy()
    {
        if (User.Currency.Hard >= Price)
        {
            var purchase = Windows.OpenWindow<StoreBuyWindow>(_storeBuyWindowHandle, window => window.Setup(BuySlotAsset));
            purchase.DisableBuyMultiple();
            // Runs on closing whether or not anything was bought. For a card of the collection
            // menu the action is ReloadCollection, which lists the places anew.
            purchase.OnWindowClosed += _ => SelectCard();
            return;
        }

        var gems = _dialogueManager.OpenCheapestCurrencyPackageWindow(CurrencyType.Hard, Price);
        gems?.OnWindowClosed += _ =>
        {
            // The card may be destroyed while the offer is open, for instance by a reload of the
            // list, and must not go on then. Buy checks the price again, so gems that still fall
            // short lead to another offer.
            if (gems.BuySuccess && !IsDestroyed)
            {
                Buy();
            }
        };
    }

    /// <param name="portrait">None for an animal that nobody has seen yet.</param>
    protected void SetupOccupied(AnimalSummary animal, BaseScreenshotterAsset? portrait, Action onClicked, bool active)
    {
        ShowOnly(_occupiedParent);
        SceneObject.Name = _nameText.Text = animal.Name;
        _breedText.Text = animal.Breed.HumanName;
        _badges.Show(animal);
        _selectedIndicator.ActiveSelf = animal.IsActive;
        _onClicked += onClicked;
        Active = active;
        // Without a portrait the image is left as it was.
        if (portrait is not null)
        {
            _image.ShowPictureOf(portrait);
        }
    }

    /// <summary>
    /// Expects one of the three sections; any other object would turn them all off.
    /// </summary>
    private void ShowOnly(SceneObject shown)
    {
        foreach (var section in new[] { _occupiedParent, _emptyParent, _buyParent })
        {
            section.ActiveSelf = section == shown;
        }
    }
}
