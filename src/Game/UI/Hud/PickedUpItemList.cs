namespace Bramblemane.Game;

/// <summary>Shows one row for each kind of thing that the player has just picked up. The rows leave one after the other.</summary>
public sealed class PickedUpItemList : HUDComponent
{
    [Required]
    public Transform ListItemParent = null!;

    private readonly List<PickedUpItemListItem> _pickedUpItems = [];

    [Required, Authored]
    private Template _listItemTemplate = null!;

    /// <summary>Seconds for which a row stays that is the only one.</summary>
    [Authored]
    private float _listItemLifetime = 2;

    /// <summary>How much longer a row stays than the one before it.</summary>
    [Authored]
    private float _listItemSeparationTime = 1;

    /// <summary>An item that has all of these gets no row.</summary>
    [Authored]
    private Tag[] _excludeTags = [];

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<PickedUpItemListItem> PickedUpItems => _pickedUpItems;

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Player.PickedUpItemEvent>(OnPickedUpItem);
        this.ListenWhileEnabled<Player.PickedUpCurrencyEvent>(OnPickedUpCurrency);
        _pickedUpItems.ForEach(row => row.SceneObject.Destroy());
        _pickedUpItems.Clear();
    }

    protected override void OnStep()
    {
        if (!Visible)
        {
            return;
        }

        foreach (var row in _pickedUpItems)
        {
            row.CountDown(Clock.Delta);
        }
    }

    private void OnPickedUpItem(Player.PickedUpItemEvent picked)
    {
        if (picked.Item is { } item && (_excludeTags.Length == 0 || !item.HasTags(_excludeTags)))
        {
            Add(row => row.Item == item, picked.Amount, (row, lifetime) => row.SetupItem(item, picked.Amount, lifetime, OnListItemFaded));
        }
    }

    private void OnPickedUpCurrency(Player.PickedUpCurrencyEvent picked)
    {
        var (currency, amount) = picked;
        if (amount > 0)
        {
            Add(row => row.CurrencyType == currency, amount, (row, lifetime) => row.SetupCurrency(currency, amount, lifetime, OnListItemFaded));
        }
    }

    private void Add(Predicate<PickedUpItemListItem> isSame, int amount, Action<PickedUpItemListItem, float> setUp)
    {
        if (_pickedUpItems.Find(isSame) is { } shown)
        {
            shown.Amount += amount;
            return;
        }

        var row = _listItemTemplate.Instantiate(ListItemParent).Require<PickedUpItemListItem>();
        setUp(row, _pickedUpItems is [.., { LifeTimeLeft: not 0 } last] ? last.LifeTimeLeft + _listItemSeparationTime : _listItemLifetime);
        _pickedUpItems.Add(row);
    }

    private void OnListItemFaded(PickedUpItemListItem row)
    {
        _pickedUpItems.Remove(row);
        row.SceneObject.Destroy();
    }
}
