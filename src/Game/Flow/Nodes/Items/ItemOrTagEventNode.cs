namespace Bramblemane.Game;

/// <summary>
/// Events that go one way for a certain item and another for a tag, as older graphs do. New graphs describe what they
/// want with an <see cref="ItemFilterNode"/>.
/// </summary>
public abstract class ItemOrTagEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<AssetDBEntryAsset> Item;
    public Input<Tag> Tag;

    protected bool IsItem(AssetDBEntryAsset? item) => Item.Read() is { } wanted && wanted == item;

    protected bool HasTag(AssetDBEntryAsset? item) => Tag.Read() is { } tag && item?.HasTag(tag) == true;
}
