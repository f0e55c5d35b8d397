/*
 * Tests the changed amount first, then matches the item and the tag separately, choosing the added
 * or removed port for each.
 */
namespace Bramblemane.Game;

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

        // Not an alternative to the item check: an item that is wanted and also carries the tag
        // fires both ports, item first.
        if (HasTag(ev.Item))
        {
            ExecutePort(isAdded ? OnTagAdded : OnTagRemoved);
        }
    }
}
