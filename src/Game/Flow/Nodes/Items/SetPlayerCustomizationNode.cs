namespace Bramblemane.Game;

/// <summary>Puts something on the rider: for good if the player owns it, else only until the rider is next dressed.</summary>
public sealed class SetPlayerCustomizationNode : FlowRunnerNode
{
    public Input<AssetDBEntryAsset> Item;
    public Input<bool> GiveItem;

    /// <summary>Gives it only to a player who has none.</summary>
    public Input<bool> CheckDuplicate;

    [RunnerInput]
    public void OnRun()
    {
        var rider = (Player ?? throw NodeError("No player")).Customization;
        var item = Item.Read() ?? throw NodeError("No item");
        if (GiveItem.Read() && !(CheckDuplicate.Read() && User.Items.HasItem(item)))
        {
            User.Items.AddItem(item);
        }

        if (User.Items.HasItem(item))
        {
            User.Customization.SetCustomization(item, rider);
        }
        else
        {
            rider.SetItem(item, ignoreLinkedItems: false);
        }
    }
}
