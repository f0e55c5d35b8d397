/*
 * Turns player events about items, money and looted containers into graph chains. The item nodes
 * share one pattern: HandleEvent asks the optional Filter about the event's item, then runs a
 * port, by the outcome where there are two, while the outputs read the event through GetEventData.
 * The currency node picks its port by currency type, and the container node tests a tag instead.
 * An event that does not pass runs no port.
 */
namespace Bramblemane.Game;

/// <summary>The player has more or fewer of an item.</summary>
public sealed class EventItemChanged2Node : FlowBaseEventManagerNode<Player.ItemChangedEvent>
{
    public ItemFilterNode? Filter;
    public RunnerOutput OnAdded;
    public RunnerOutput OnRemoved;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    [Output]
    public int Amount => GetEventData().Amount;

    [Output]
    public bool FirstTimeSeen => GetEventData().FirstTimeSeen;

    protected override void HandleEvent(Player.ItemChangedEvent ev)
    {
        // Without a Filter the call gives null, and null != false is true, so each item passes;
        // only a Filter that answers false stops the event.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            // Whatever is not Added counts as removed.
            ExecutePort(ev.Type == Player.ItemChangedEvent.ChangedType.Added ? OnAdded : OnRemoved);
        }
    }
}

/// <summary>The player picked something up.</summary>
public sealed class EventPickedUpItem2Node : FlowBaseEventManagerNode<Player.PickedUpItemEvent>
{
    public ItemFilterNode? Filter;
    public RunnerOutput OnEvent;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    [Output]
    public int Amount => GetEventData().Amount;

    [Output]
    public bool FirstTimePickedUp => GetEventData().FirstTimePickedUp;

    protected override void HandleEvent(Player.PickedUpItemEvent ev)
    {
        // The test must stay != false: with == true a node that has no Filter would fall silent.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player bought something.</summary>
public sealed class EventPurchasedItem2Node : FlowBaseEventManagerNode<Player.PurchasedItemEvent>
{
    public ItemFilterNode? Filter;
    public RunnerOutput OnEvent;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    [Output]
    public int Amount => GetEventData().Amount;

    protected override void HandleEvent(Player.PurchasedItemEvent ev)
    {
        // No Filter means that any purchase counts.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player tried to craft something.</summary>
public sealed class EventCraftedItem2Node : FlowBaseEventManagerNode<Player.CraftedItemEvent>
{
    public ItemFilterNode? Filter;
    public RunnerOutput OnSuccess;
    public RunnerOutput OnFailed;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    protected override void HandleEvent(Player.CraftedItemEvent ev)
    {
        // The Filter comes before the outcome, so a failed try at an item that it turns down does
        // not reach OnFailed either.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(ev.Success ? OnSuccess : OnFailed);
        }
    }
}

/// <summary>The rider put something on or took it off.</summary>
public sealed class EventCustomizationChanged2Node : FlowBaseEventManagerNode<Player.ChangedCustomizationEvent>
{
    public ItemFilterNode? Filter;
    public RunnerOutput OnSet;
    public RunnerOutput OnRemoved;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    [Output]
    public Tag Slot => GetEventData().Slot;

    protected override void HandleEvent(Player.ChangedCustomizationEvent ev)
    {
        if (Filter?.RunFilter(ev.Item) != false)
        {
            // Only Set leads to OnSet; any other change type is taken for a removal.
            ExecutePort(ev.Type == Player.ChangedCustomizationEvent.ChangeType.Set ? OnSet : OnRemoved);
        }
    }
}

/// <summary>The player has more or less money.</summary>
public sealed class EventCurrencyChangedNode : FlowBaseEventManagerNode<Player.CurrencyChangedEvent>
{
    public RunnerOutput OnSoft;
    public RunnerOutput OnHard;

    protected override void HandleEvent(Player.CurrencyChangedEvent ev)
    {
        // A currency type other than these two runs no port, as there is no default case.
        switch (ev.Type)
        {
            case CurrencyType.Soft:
                ExecutePort(OnSoft);
                break;
            case CurrencyType.Hard:
                ExecutePort(OnHard);
                break;
        }
    }
}

/// <summary>The player emptied a container. Only its own tags count, not what they stand below.</summary>
public sealed class EventContainerLootedNode : FlowBaseEventManagerNode<Player.PlayerLootedContainer>
{
    public Input<Tag> LootContainerTag;
    public RunnerOutput OnLooted;

    protected override void HandleEvent(Player.PlayerLootedContainer ev)
    {
        // Without a tag any container passes, even one that has no tags itself.
        if (LootContainerTag.Read() is not { } tag || ev.Tags.Contains(tag))
        {
            ExecutePort(OnLooted);
        }
    }
}
