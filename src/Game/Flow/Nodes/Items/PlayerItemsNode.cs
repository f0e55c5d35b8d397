namespace Bramblemane.Game;

/// <summary>Gives, takes and counts an item of the player's. Those that stand at home count as gone.</summary>
public sealed class PlayerItemsNode : FlowRunnerNode
{
    public Input<AssetDBEntryAsset> Item;
    public Input<int> Amount;
    public RunnerOutput OnSuccess;

    /// <summary>The player has too few for <see cref="Take"/>, and keeps them.</summary>
    public RunnerOutput OnFailed;

    [Output]
    public int Count => User.CountSpare(GetItem());

    [Output]
    public bool Has => Count >= Math.Max(1, Amount.Read());

    /// <summary>As if the player had found it.</summary>
    [RunnerInput]
    public void Pickup()
    {
        User.Items.PickupItem(GetItem(), Amount.Read());
        ExecutePort(OnSuccess);
    }

    [RunnerInput]
    public void Give()
    {
        User.Items.AddItem(GetItem(), Amount.Read());
        ExecutePort(OnSuccess);
    }

    [RunnerInput]
    public void Take()
    {
        var (item, amount) = (GetItem(), Amount.Read());
        if (User.CountSpare(item) < amount)
        {
            ExecutePort(OnFailed);
            return;
        }

        User.Items.TakeItem(item, amount, takeInfinite: true);
        ExecutePort(OnSuccess);
    }

    [RunnerInput]
    public void Set()
    {
        var item = GetItem();
        var missing = Math.Max(0, Amount.Read()) - User.CountSpare(item);
        if (missing > 0)
        {
            User.Items.AddItem(item, missing);
        }
        else if (missing < 0)
        {
            User.Items.TakeItem(item, -missing, takeInfinite: true);
        }

        ExecutePort(OnSuccess);
    }

    private AssetDBEntryAsset GetItem() => Item.Read() ?? throw NodeError("No item");
}
