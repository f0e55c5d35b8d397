namespace Bramblemane.Game;

/// <summary>The player changes something on a piece of ground of the homestead, or on any when none is named.</summary>
public abstract class HomesteadDecoratedNode : FlowBaseEventManagerNode<Homestead.Decorated>
{
    public Input<Tag> Tag;

    public Homestead.Decorated.Action Action;

    public GridData? GridData;

    public RunnerOutput OnEvent;

    protected abstract bool IsMeant(AssetDBEntryAsset? item);

    protected sealed override void HandleEvent(Homestead.Decorated ev)
    {
        if (Action == ev.DecorationAction
            && (GridData is null || GridData.Id == ev.GridId)
            && (Tag.Read() is not { } tag || ev.Item?.HasTag(tag) == true)
            && IsMeant(ev.Item))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player decorates with a certain item.</summary>
public sealed class EventHomsteadDecoratedItemNode : HomesteadDecoratedNode
{
    public Input<AssetDBEntryAsset> Item;

    protected override bool IsMeant(AssetDBEntryAsset? item) => Item.Read() is not { } wanted || wanted == item;
}

/// <summary>The player decorates with something of a certain kind.</summary>
public sealed class EventHomsteadDecoratedTypeNode : HomesteadDecoratedNode
{
    public GridObjectType Type;

    protected override bool IsMeant(AssetDBEntryAsset? item) => item?.GetComponent<AssetDBGridObjectComponent>()?.Type == Type;
}
