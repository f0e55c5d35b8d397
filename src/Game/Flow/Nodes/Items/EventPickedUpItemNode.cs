/*
 * Tests the amount first, then matches item, tag and category separately, so one pickup can fire
 * up to three ports in that order.
 */
namespace Bramblemane.Game;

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

        // The wanted category is asked about the item's own, the opposite direction to
        // ItemFilterNode; an item without a category never matches.
        if (ev.Item.Category is { } own && Category.Read()?.Is(own) == true)
        {
            ExecutePort(OnCategory);
        }
    }
}
