/*
 * Passes item count changes that fit the filter on to one of two ports, with the details readable
 * from the event data.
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
        // Only an explicit false stops the event; with no filter the result is null and it goes
        // on.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            // Any type but Added counts as removed.
            ExecutePort(ev.Type == Player.ItemChangedEvent.ChangedType.Added ? OnAdded : OnRemoved);
        }
    }
}
