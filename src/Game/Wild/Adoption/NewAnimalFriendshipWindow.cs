/*
 * Setup picks the offer and the slot counts by the kind of animal, and its private namesake turns
 * them into one of three states: a place is free, a place can be bought, or all is full for good.
 * The window adds no animal itself: it sets AddedAnimal and closes, and the opener goes on only if
 * that is true. A free place sets it at once, a bought one when the purchase succeeds.
 */
namespace Bramblemane.Game;

/// <summary>
/// Asks whether a befriended animal shall come home, and sells one more place when all are taken. Its opener reads
/// <see cref="AddedAnimal"/> when it closes.
/// </summary>
public sealed class NewAnimalFriendshipWindow : Window
{
    private VendorOffer _place = null!;
    /// <summary>
    /// True from the start of a purchase until it succeeds or the failure message is closed;
    /// meanwhile Close does nothing and the buy button is dead.
    /// </summary>
    private bool _isBuyInProgress;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Authored]
    [Required]
    private RTHorseForDisplayGenerator _rtHorseForDisplayGenerator = null!;

    [Authored]
    [Required]
    private Label _breedName = null!;

    [Authored]
    [Required]
    private Label _availableSlotsText = null!;

    [Authored]
    [Required]
    private Label _addToTeamText = null!;

    [Authored]
    [Required]
    private Label _priceText = null!;

    [Authored]
    [Required]
    private SceneObject _slotsAvailableButton = null!;

    [Authored]
    [Required]
    private SceneObject _noSlotsAvailableButton = null!;

    /// <summary>Leads to the collection, where an animal can be released.</summary>
    [Authored]
    [Required]
    private SceneObject _horseList = null!;

    [Authored]
    [Required]
    [Opens<ConfirmationWindow>]
    private WindowHandle _buyFailedHandle = null!;

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenu = null!;

    public bool BoughtItem { get; private set; }

    public bool AddedAnimal { get; private set; }

    /// <summary>
    /// Reads the offer, so it can be used only after Setup has chosen one.
    /// </summary>
    private int PriceHard => _place.Price.Hard;

    /// <summary>Shows this very animal, in its own coat.</summary>
    public void Setup(IBefriendable animal)
    {
        var places = _befriendingManager;
        _breedName.Text = animal.Wild.Breed.HumanName;
        if (animal is Horse horse)
        {
            // The offer must be in place before the inner Setup runs, which prints its price.
            _place = new VendorOffer(places.BuyMountCardAsset);
            _rtHorseForDisplayGenerator.DisplayHorse(horse.HorseData.Data!);
            Setup(LocalizationEnum.WILD_HORSE_PLACES, places.EmptyHorseSlots, noSlotsToBuy: places.UnlockedHorseSlots >= places.AvailableHorseSlots);
        }
        else
        {
            _place = new VendorOffer(places.BuyCompanionCardAsset);
            // Whatever is not a Horse must have a CompanionBreed, or this cast throws.
            _rtHorseForDisplayGenerator.DisplayCompanionBreed((CompanionBreed)animal.Wild.Breed);
            var noSlotsToBuy = places.TotalCompanionSlots >= places.AvailableCompanionSlots;
            Setup(LocalizationEnum.WILD_COMPANION_PLACES, places.EmptyCompanionSlots, noSlotsToBuy);
        }
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    /// <summary>Not in the middle of a purchase.</summary>
    public override void Close()
    {
        if (!_isBuyInProgress)
        {
            base.Close();
        }
    }

    public void OnSlotAvailableButton()
    {
        // Set before closing, since the opener reads it once the window has closed.
        AddedAnimal = true;
        Close();
    }

    public void OnNoSlotButton()
    {
        // A second tap must not buy a second place, neither while the answer is awaited nor after
        // a success.
        if (_isBuyInProgress || BoughtItem)
        {
            return;
        }

        // Without enough currency no purchase starts; this window stays open, so the player can
        // tap again after topping up.
        if (!_place.CanAfford(CurrencyType.Hard, 1))
        {
            _dialogueManager.OpenCheapestCurrencyPackageWindow(CurrencyType.Hard, PriceHard);
            return;
        }

        // Set before Buy, so that an answer that came at once could still clear it.
        _isBuyInProgress = true;
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _place.Buy(CurrencyType.Hard, 1, success =>
        {
            spinner.OrNone()?.Close();
            OnAnswer(success);
        });
    }

    /// <summary>The count of places would be stale when the player comes back, so this window goes.</summary>
    public void OpenGameMenu()
    {
        Close();
        _uiManager.OpenWindow<GameMenuWindow>(_gameMenu, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Collections);
    }

    private static string Text(LocalizationEnum key) => new LocalizationKey(key).Text;

    private void Setup(LocalizationEnum remaining, int availableSlots, bool noSlotsToBuy)
    {
        // One of the three buttons shows. With 2 places free it is the one to take the animal
        // home; with 0 free and 3 of 5 unlocked, the one to buy; with 0 free and 5 of 5 unlocked,
        // the way to the collection, and the count is hidden. A negative count is full too and
        // reads as 0.
        var isFull = availableSlots <= 0;
        var isFullForGood = isFull && noSlotsToBuy;
        _availableSlotsText.Text = new LocalizationKey(remaining).Format(Math.Max(0, availableSlots));
        _availableSlotsText.SceneObject.ActiveSelf = !isFullForGood;
        _addToTeamText.Text = Text(isFullForGood ? LocalizationEnum.WILD_OUT_OF_PLACES : LocalizationEnum.WILD_TAKE_HOME_QUESTION);
        _priceText.Text = $"{PriceHard}";
        _slotsAvailableButton.ActiveSelf = !isFull;
        _noSlotsAvailableButton.ActiveSelf = isFull && !noSlotsToBuy;
        _horseList.ActiveSelf = isFullForGood;
    }

    private void OnAnswer(bool success)
    {
        if (success)
        {
            (BoughtItem, AddedAnimal, _isBuyInProgress) = (true, true, false);
            // Works only because the purchase flag was cleared just before; Close would refuse
            // otherwise.
            Close();
        }
        else if (this.IsAlive())
        {
            ShowFailure();
        }
    }

    /// <summary>
    /// The purchase flag stays up while the message is open, so this window can neither close nor
    /// buy beneath it. Closing the message lets the player try again or leave.
    /// </summary>
    private void ShowFailure() =>
        _uiManager.OpenWindow<ConfirmationWindow>(
            _buyFailedHandle, window => window.Setup(Text(LocalizationEnum.WILD_BUY_FAILED), Text(LocalizationEnum.WILD_BUY_FAILED_ABOUT)))
        .OnWindowClosed += _ => _isBuyInProgress = false;
}
