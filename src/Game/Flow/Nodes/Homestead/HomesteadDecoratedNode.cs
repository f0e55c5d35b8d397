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
