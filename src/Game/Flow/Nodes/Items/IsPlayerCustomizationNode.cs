/*
 * Asks the user's customization whether a slot or an item is applied; each output needs only its
 * own input and raises a node error when that is null.
 */
namespace Bramblemane.Game;

/// <summary>What the rider wears.</summary>
public sealed class IsPlayerCustomizationNode : FlowBaseNode
{
    public Input<Tag> Slot;
    public Input<AssetDBEntryAsset> Item;

    [Output]
    public bool IsSlotEquiped => User.Customization.HaveCustomizationApplied(Slot.Read() ?? throw NodeError("Slot is NULL"));

    [Output]
    public bool IsItemEquiped => User.Customization.HaveCustomizationApplied(Item.Read() ?? throw NodeError("Item is NULL"));
}
