/*
 * Opens the collection book and keeps a notice icon in step with the user's new seen items. The
 * icon is worked out afresh on waking, on an item change and when the book closes, so no count has
 * to be kept. Flashing is separate: an event turns it on and a click ends it.
 */
namespace Bramblemane.Game;

/// <summary>Opens the collection book, and shows a notice while a treat or an ingredient is new.</summary>
public sealed class HUDCollectionBookButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private WindowHandle _collectionBook = null!;

    [Authored]
    [Required]
    private SceneObject _noticeIcon = null!;

    [Authored]
    [Required]
    private Tag _tagTreat = null!;

    [Authored]
    [Required]
    private Tag _tagIngredients = null!;

    [Authored]
    [Required]
    private Tag _tagQuestItems = null!;

    /// <summary>A new player is spared it until the first horse.</summary>
    public override bool ConditionsFulfilled => _userManager.LocalUser is not { IsLoaded: true, Horses.Befriended.Count: 0 };

    public void OnClick()
    {
        Flashing = _noticeIcon.ActiveSelf = false;
        // By the time the window closes this button may be gone, hence the check before the
        // refresh.
        _uiManager.OpenWindow(_collectionBook)?.OnWindowClosed += _ => this.OrNone()?.RefreshNotice();
    }

    protected override void OnWake() => RefreshNotice();

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Player.ItemChangedEvent>(_ => RefreshNotice());
        // Or-ing keeps a flash that is already on when the request is for another button.
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.CollectionBook);
    }

    private void RefreshNotice() => _noticeIcon.ActiveSelf = _userManager.LocalUser.Items.NewSeenItems.Any(CountsForBook);

    /// <summary>
    /// An item without a category does not count, and the quest tag outweighs a matching category.
    /// </summary>
    private bool CountsForBook(AssetDBEntryAsset item) =>
        item.GetComponent<AssetDBInventoryComponent>()?.Category is { } category
        && !item.HasTag(_tagQuestItems)
        && (category.Is(_tagTreat) || category.Is(_tagIngredients));
}
