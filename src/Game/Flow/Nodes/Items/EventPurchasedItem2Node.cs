/*
 * Fires one port for each purchase that fits the filter, with item and amount readable from the
 * event data.
 */
namespace Bramblemane.Game;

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
        // An absent filter gives null rather than false and accepts every purchase.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}
