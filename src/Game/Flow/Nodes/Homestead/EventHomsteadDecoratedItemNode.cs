namespace Bramblemane.Game;

/// <summary>The player decorates with a certain item.</summary>
public sealed class EventHomsteadDecoratedItemNode : HomesteadDecoratedNode
{
    public Input<AssetDBEntryAsset> Item;

    protected override bool IsMeant(AssetDBEntryAsset? item) => Item.Read() is not { } wanted || wanted == item;
}
