/*
 * Keeps a tile in one of four states and switches its child objects to match. Setup fills in the
 * item and resets the state to Empty; the owner then calls SetSelected, SetUnselected or SetOwned,
 * which all go through Flip, with or without the turn. Apart from that, UpdateIndicators runs at
 * setup and when this item is bought, and lets a quest mark take the place of the new mark.
 */
namespace Bramblemane.Game;

/// <summary>The tile of an item on a vendor's shelf. It turns over like a card when it is chosen.</summary>
public sealed class UIStoreItemController : UIItemController
{
    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    private PriceLabel[] _prices = [];

    [Required]
    [Authored]
    private SceneObject _stateSelected = null!;

    [Required]
    [Authored]
    private SceneObject _stateUnselected = null!;

    [Required]
    [Authored]
    private SceneObject _stateCurrency = null!;

    [Required]
    [Authored]
    private SceneObject _stateOwned = null!;

    [Authored]
    private SceneObject? _stateCanBuyOnce;

    [Authored]
    private Ease _easeIn = Ease.InCubic;

    [Authored]
    private float _timeInRotate = 0.15f;

    [Authored]
    private Ease _easeOut = Ease.OutCubic;

    [Authored]
    private float _timeOutRotate = 0.15f;

    [Required]
    [Authored]
    private QuestItemIndicator _questItemIndicator = null!;

    private State _state;

    private enum State
    {
        Empty,
        Unselected,
        Selected,
        Owned,
    }

    [Required]
    [Authored]
    public OffersIndicator Indicator { get; private set; } = null!;

    public bool IsOwned => _state == State.Owned;

    public bool IsSelected => _state == State.Selected;

    public void SetupStoreItemAsSeen(AssetDBEntryAsset item, bool isSeen)
    {
        // Set before Setup, so that UpdateIndicators can still clear it for a quest item;
        // afterwards it would bring the mark back.
        Indicator.ShowNew(!isSeen);
        Setup(item);
    }

    public override void Setup(AssetDBEntryAsset item, int count)
    {
        base.Setup(item, count);
        SetPrices(Price.Of(item));
        // Shown only for an item that has shopping data forbidding more than one; without such
        // data it is hidden.
        _stateCanBuyOnce?.ActiveSelf = item.GetComponent<AssetDBShoppingComponent>() is { CanBuyMultiple: false };
        // Flip ignores a state that is already set, so a tile reused while Selected would not
        // react to being selected again without this reset.
        _state = State.Empty;
        ShowState();
        UpdateIndicators();
    }

    public void SetPrices(Price price) => Array.ForEach(_prices, label => label.Show(price));

    public void SetSelected(bool animate)
    {
        Indicator.ShowNew(false);
        Flip(State.Selected, animate);
    }

    public void SetUnselected(bool animate) => Flip(State.Unselected, animate);

    public void SetOwned(bool animate) => Flip(State.Owned, animate);

    public void UpdateIndicators()
    {
        var quest = _quest2Manager.IsItemUsedByCurrentQuest(Item!) ? _userManager.LocalUser.Quests2.GetCurrentQuest() : null;
        _questItemIndicator.SetState(quest?.Type ?? default);
        if (quest is not null)
        {
            Indicator.ShowNew(false);
        }
    }

    protected override void OnWake() => this.Listen<Player.PurchasedItemEvent>(OnPurchased);

    private void OnPurchased(Player.PurchasedItemEvent purchased)
    {
        if (purchased.Item == Item)
        {
            UpdateIndicators();
        }
    }

    private void Flip(State state, bool animate)
    {
        if (state == _state)
        {
            return;
        }

        // Ends a running turn while the old state still stands, so that a new turn neither
        // overlaps it nor starts from a half-turned tile.
        Tweens.CompleteAll(this);
        _state = state;
        if (!animate)
        {
            ShowState();
            return;
        }

        // The faces are swapped at 90 degrees, when the tile is edge-on and the change can't be
        // seen. With the default times the whole turn takes 0.15 + 0.15 = 0.3 seconds.
        new TweenSequence(this)
            .Append(Transform.TweenLocalRotation(Turn.Yaw(90), _timeInRotate).Eased(_easeIn))
            .Call(ShowState)
            .Append(Transform.TweenLocalRotation(Quaternion.Identity, _timeOutRotate).Eased(_easeOut));
    }

    /// <summary>
    /// Empty switches all four objects off; Selected shows both its own object and the prices,
    /// which Owned hides.
    /// </summary>
    private void ShowState()
    {
        _stateUnselected.ActiveSelf = _state == State.Unselected;
        _stateSelected.ActiveSelf = _state == State.Selected;
        _stateCurrency.ActiveSelf = _state is State.Unselected or State.Selected;
        _stateOwned.ActiveSelf = _state == State.Owned;
    }
}
