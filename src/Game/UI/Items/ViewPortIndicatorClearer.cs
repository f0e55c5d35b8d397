/*
 * Collects the ids of registered items that came into view and later passes them to the clear
 * action. Setup comes first, since it supplies the list and the action. Each scroll moves visible
 * ids from _rectByItemId to _assetsToClear; ClearSavedIds, which Destroy also calls, works through
 * them. Destroy is needed to end the subscriptions made in Setup.
 */
namespace Bramblemane.Game;

/// <summary>
/// Takes the "new" marks off those items that the player has seen in a list, but only when the list closes.
/// </summary>
public sealed class ViewPortIndicatorClearer
{
    private readonly HashSet<string> _assetsToClear = [];
    private readonly Dictionary<string, RectTransform> _rectByItemId = [];
    private ScrollView? _scrollRect;
    private Action<string>? _clearAction;
    private float _tolerance;
    private bool _isSelfClearing;

    /// <param name="tolerance">How far an item may stick out of view and still count as seen.</param>
    public void Setup(ScrollView scrollRect, Action<string> clearAction, float tolerance = 10)
    {
        (_scrollRect, _clearAction, _tolerance) = (scrollRect, clearAction, tolerance);
        scrollRect.Changed.Add(OnScrolled);
        EventManager<Player.ItemSeenEvent>.Subscribe(OnItemSeenEvent);
        EventManager<IAP.ItemSeenEvent>.Subscribe(OnItemSeenEvent);
        EventManager<Vendors.ItemSeenEvent>.Subscribe(OnItemSeenEvent);
    }

    public void AddItemIdItemPair(string itemId, Component component) => AddItemIdItemRectPair(itemId, (RectTransform)component.Transform);

    public void AddItemIdItemRectPair(string itemId, RectTransform rect) => _rectByItemId[itemId] = rect;

    /// <summary>Call it before the list is filled anew.</summary>
    public void EmptyRectItemIdDictionary() => _rectByItemId.Clear();

    /// <summary>
    /// Within this class only scrolling leads here, so the owner calls it for items that are in
    /// view from the start.
    /// </summary>
    public void TrySaveItemsInView()
    {
        // Goes through a copy, because the loop removes entries from the dictionary.
        foreach (var (itemId, rect) in _rectByItemId.ToArray())
        {
            if (rect.SceneObject.IsAlive() && IsInView(rect))
            {
                _rectByItemId.Remove(itemId);
                _assetsToClear.Add(itemId);
            }
        }
    }

    public void ClearSavedIds()
    {
        // If the clear action raises a seen event, Forget would take ids out of the set that this
        // loop is going through; the flag keeps it out.
        _isSelfClearing = true;
        foreach (var itemId in _assetsToClear)
        {
            _clearAction?.Invoke(itemId);
        }

        _assetsToClear.Clear();
        _isSelfClearing = false;
    }

    /// <summary>Call it when the screen closes.</summary>
    public void Destroy()
    {
        _scrollRect?.Changed.Remove(OnScrolled);
        EventManager<Player.ItemSeenEvent>.Unsubscribe(OnItemSeenEvent);
        EventManager<IAP.ItemSeenEvent>.Unsubscribe(OnItemSeenEvent);
        EventManager<Vendors.ItemSeenEvent>.Unsubscribe(OnItemSeenEvent);
        ClearSavedIds();
    }

    /// <summary>
    /// A list that scrolls along one axis is checked on that axis alone.
    /// </summary>
    private bool IsInView(RectTransform rect) => _scrollRect switch
    {
        { Horizontal: false, Vertical: true } => UIUtils.FullyOverlapsY(_scrollRect.View, rect, _tolerance),
        { Horizontal: true, Vertical: false } => UIUtils.FullyOverlapsX(_scrollRect.View, rect, _tolerance),
        _ => UIUtils.FullyOverlaps(_scrollRect!.View, rect, _tolerance),
    };

    private void OnScrolled(Vector2 position) => TrySaveItemsInView();

    private void OnItemSeenEvent(Player.ItemSeenEvent seen) => Forget(seen.ItemId);

    private void OnItemSeenEvent(IAP.ItemSeenEvent seen) => Forget(seen.ItemId);

    private void OnItemSeenEvent(Vendors.ItemSeenEvent seen) => Forget(seen.ItemId);

    private void Forget(string itemId)
    {
        // An id that waits to be cleared is dropped from the set. One that does not wait loses its
        // rectangle instead, so scrolling to it later no longer saves it.
        if (!_isSelfClearing && !_assetsToClear.Remove(itemId))
        {
            _rectByItemId.Remove(itemId);
        }
    }
}
