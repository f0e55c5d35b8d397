/*
 * Sends each crafting attempt that passes the filter to the success or the failure port, and
 * offers its item as an output.
 */
namespace Bramblemane.Game;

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
        // Without a filter this compares null with false, so every item passes.
        if (Filter?.RunFilter(ev.Item) != false)
        {
            ExecutePort(ev.Success ? OnSuccess : OnFailed);
        }
    }
}
