/*
 * Sorts successful crafts by item and by tag, then fires OnAny whether or not either matched.
 */
namespace Bramblemane.Game;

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

        // The checks are independent, so one craft can fire OnItem, OnTag and OnAny, in that
        // order.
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
