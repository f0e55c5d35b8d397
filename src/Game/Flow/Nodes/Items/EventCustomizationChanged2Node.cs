/*
 * Passes clothing changes that fit the filter on to one of two ports, with the item and slot
 * readable from the event data.
 */
namespace Bramblemane.Game;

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
        // A missing filter yields null, not false, and so lets every change through.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            // Any type but Set leaves through OnRemoved.
            ExecutePort(ev.Type == Player.ChangedCustomizationEvent.ChangeType.Set ? OnSet : OnRemoved);
        }
    }
}
