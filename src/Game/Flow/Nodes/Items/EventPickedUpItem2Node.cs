/*
 * Fires one port for each pickup that fits the filter, and offers the item, amount and first-time
 * flag from the event data.
 */
namespace Bramblemane.Game;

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
        // No filter means null here, which differs from false, so every pickup passes.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}
