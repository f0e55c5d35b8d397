/*
 * Tests the amount first, then makes four independent checks, so one purchase can fire several
 * ports, in the order they are written.
 */
namespace Bramblemane.Game;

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

        // An unset slot, an item without the customization component or one without a slot
        // category all end in null or false, and the port stays silent.
        if (SlotCustomizable.Read() is { } slot && ev.Item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory?.Is(slot) == true)
        {
            ExecutePort(OnCustomizable);
        }

        // Horse gear is matched by a tag on its component, not by a slot category as above.
        if (SlotHorseCustomizable.Read() is { } horseSlot && ev.Item.GetComponent<AssetDBHorseCustomizationComponent>()?.HasTag(horseSlot) == true)
        {
            ExecutePort(OnHorseCustomizable);
        }
    }
}
