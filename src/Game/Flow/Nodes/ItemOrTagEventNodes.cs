namespace Bramblemane.Game;

/// <summary>
/// Events that go one way for a certain item and another for a tag, as older graphs do. New graphs describe what they
/// want with an <see cref="ItemFilterNode"/>.
/// </summary>
public abstract class ItemOrTagEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<AssetDBEntryAsset> Item;
    public Input<Tag> Tag;

    protected bool IsItem(AssetDBEntryAsset? item) => Item.Read() is { } wanted && wanted == item;

    protected bool HasTag(AssetDBEntryAsset? item) => Tag.Read() is { } tag && item?.HasTag(tag) == true;
}

/// <summary>Such events that also look at how many items there were.</summary>
public abstract class ItemAmountEventNode<T> : ItemOrTagEventNode<T>
{
    public NodeComparisonHelper.Comparisons AmountComparison;
    public Input<int> AmountRequired;

    protected bool IsAmount(int amount) => NodeComparisonHelper.Compare(amount, AmountRequired.Read(), AmountComparison);
}

/// <summary>The player has more or fewer of an item.</summary>
public sealed class EventItemChangedNode : ItemAmountEventNode<Player.ItemChangedEvent>
{
    public RunnerOutput OnItemAdded;
    public RunnerOutput OnItemRemoved;
    public RunnerOutput OnTagAdded;
    public RunnerOutput OnTagRemoved;

    protected override void HandleEvent(Player.ItemChangedEvent ev)
    {
        if (!IsAmount(ev.Amount))
        {
            return;
        }

        var isAdded = ev.Type == Player.ItemChangedEvent.ChangedType.Added;
        if (IsItem(ev.Item))
        {
            ExecutePort(isAdded ? OnItemAdded : OnItemRemoved);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(isAdded ? OnTagAdded : OnTagRemoved);
        }
    }
}

/// <summary>The player picked something up.</summary>
public sealed class EventPickedUpItemNode : ItemAmountEventNode<Player.PickedUpItemEvent>
{
    /// <summary>The item's own category or one below it.</summary>
    public Input<Tag> Category;

    public RunnerOutput OnItem;
    public RunnerOutput OnTag;
    public RunnerOutput OnCategory;

    protected override void HandleEvent(Player.PickedUpItemEvent ev)
    {
        if (!IsAmount(ev.Amount))
        {
            return;
        }

        if (IsItem(ev.Item))
        {
            ExecutePort(OnItem);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(OnTag);
        }

        if (ev.Item.Category is { } own && Category.Read()?.Is(own) == true)
        {
            ExecutePort(OnCategory);
        }
    }
}

/// <summary>The player bought something.</summary>
public sealed class EventPurchasedItemNode : ItemAmountEventNode<Player.PurchasedItemEvent>
{
    public Input<Tag> SlotCustomizable;
    public Input<Tag> SlotHorseCustomizable;
    public RunnerOutput OnItem;
    public RunnerOutput OnTag;
    public RunnerOutput OnCustomizable;
    public RunnerOutput OnHorseCustomizable;

    protected override void HandleEvent(Player.PurchasedItemEvent ev)
    {
        if (!IsAmount(ev.Amount))
        {
            return;
        }

        if (IsItem(ev.Item))
        {
            ExecutePort(OnItem);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(OnTag);
        }

        if (SlotCustomizable.Read() is { } slot && ev.Item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory?.Is(slot) == true)
        {
            ExecutePort(OnCustomizable);
        }

        if (SlotHorseCustomizable.Read() is { } horseSlot && ev.Item.GetComponent<AssetDBHorseCustomizationComponent>()?.HasTag(horseSlot) == true)
        {
            ExecutePort(OnHorseCustomizable);
        }
    }
}

/// <summary>The player crafted something; failures do not count.</summary>
public sealed class EventCraftedItemNode : ItemOrTagEventNode<Player.CraftedItemEvent>
{
    public RunnerOutput OnItem;
    public RunnerOutput OnTag;
    public RunnerOutput OnAny;

    protected override void HandleEvent(Player.CraftedItemEvent ev)
    {
        if (!ev.Success)
        {
            return;
        }

        if (IsItem(ev.Item))
        {
            ExecutePort(OnItem);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(OnTag);
        }

        ExecutePort(OnAny);
    }
}

/// <summary>The player rolls a treat towards an animal.</summary>
public sealed class EventRollBaitNode : ItemOrTagEventNode<Horse.HorseChangedTreatEvent>
{
    public RunnerOutput OnItem;
    public RunnerOutput OnTag;

    protected override void HandleEvent(Horse.HorseChangedTreatEvent ev)
    {
        if (IsItem(ev.Treat))
        {
            ExecutePort(OnItem);
        }

        if (HasTag(ev.Treat))
        {
            ExecutePort(OnTag);
        }
    }
}

/// <summary>The rider put something on or took something off.</summary>
public sealed class EventCustomizationChangedNode : ItemOrTagEventNode<Player.ChangedCustomizationEvent>
{
    private readonly Injected<UserManager> _userManager = new();

    public RunnerOutput OnItemEquipped;

    public RunnerOutput OnTagEquipped;

    public RunnerOutput OnAnyUnequipped;

    /// <summary>What the rider wears now, in any chain.</summary>
    [Output]
    public bool IsItemEquipped => Item.Read() is { } item && _userManager.Get?.LocalUser.Customization.HaveCustomizationApplied(item) == true;

    /// <summary>Whether the rider wears anything in the place of that tag.</summary>
    [Output]
    public bool IsTagEquipped => Tag.Read() is { } tag && _userManager.Get?.LocalUser.Customization.HaveCustomizationApplied(tag) == true;

    protected override void HandleEvent(Player.ChangedCustomizationEvent ev)
    {
        if (ev.Type == Player.ChangedCustomizationEvent.ChangeType.Removed)
        {
            ExecutePort(OnAnyUnequipped);
            return;
        }

        if (IsItem(ev.Item))
        {
            ExecutePort(OnItemEquipped);
        }

        if (HasTag(ev.Item))
        {
            ExecutePort(OnTagEquipped);
        }
    }
}
