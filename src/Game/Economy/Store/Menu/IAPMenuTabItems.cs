/*
 * Adds two things to the item tab: a sub-tab that gathers the items of all others, and a tutorial
 * item at the front of the grid. While the base builds the cards, OnCardMade picks out the
 * tutorial's card and index; the tutorial then buys through DisplayTutorialItemWindow.
 */
namespace Bramblemane.Game;

/// <summary>The store's clothes, tack, furniture and recipes. Until the tutorial is done, the item that it sells stands first.</summary>
public sealed class IAPMenuTabItems : IAPMenuTabConsumables
{
    /// <summary>The category of the sub-tab that lists what all others do; it stands first.</summary>
    [Authored]
    [Required]
    private Tag _allTag = null!;

    [Authored]
    [Required]
    private Tag _recipeTag = null!;

    [Authored]
    [Required]
    private Template _recipeItemButton = null!;

    [Authored]
    [Required]
    private AssetDBEntryAsset _tutorialAsset = null!;

    [Authored]
    [Required]
    private StorageParameterBool _finishedTutorialBool = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    /// <summary>
    /// A place in Items, or -1 while the current list has no tutorial item.
    /// </summary>
    private int _tutorialItemIndex = -1;

    public IAPItemButton? TutorialAssetButton { get; private set; }

    public IAPConsumable? TutorialIAPitem => _tutorialItemIndex < 0 ? null : Items[_tutorialItemIndex];

    public override void UpdateContent(List<IAPConsumable> items)
    {
        (TutorialAssetButton, _tutorialItemIndex) = (null, -1);
        // The reset above must come first: this call makes the cards, and OnCardMade sets both
        // values again during it.
        base.UpdateContent(items);
    }

    public void DisplayTutorialItemWindow(Action? onBoughtItem)
    {
        // Needs a tutorial card in the current list. Both are held here because a rebuild would
        // reset them while the window is open.
        var (card, item) = (TutorialAssetButton!, TutorialIAPitem!);
        DisplayBuyWindow(_tutorialItemIndex, isBought =>
        {
            if (isBought)
            {
                card.SetOwned(IAPManager.IsOwned(item));
                onBoughtItem?.Invoke();
            }
        }).DisableWindowClosing();
    }

    /// <summary>
    /// The gathering sub-tab leaves itself out and lists the rarest first; items of equal rarity
    /// keep the order of their sub-tabs.
    /// </summary>
    protected override List<IAPConsumable> ItemsOf(Tag category) => category == _allTag
        ? [.. Tabs.Where(tab => tab.Category != _allTag).SelectMany(tab => base.ItemsOf(tab.Category)).OrderByDescending(item => item.ItemRarityType)]
        : base.ItemsOf(category);

    protected override Template TemplateFor(IAPConsumable item) => item.Asset.Category!.Is(_recipeTag) ? _recipeItemButton : ItemButton;

    protected override void OnCardMade(IAPItemButton card, int index)
    {
        if (Items[index].Asset == _tutorialAsset && !_storageParametersManager.GetValueOrDefault(_finishedTutorialBool))
        {
            (TutorialAssetButton, _tutorialItemIndex) = (card, index);
            // Moves only the card. The item keeps its place in Items, so the index stays valid.
            card.Transform.SiblingIndex = 0;
        }
    }
}
