namespace Bramblemane.Game;

/// <summary>The player decorates with something of a certain kind.</summary>
public sealed class EventHomsteadDecoratedTypeNode : HomesteadDecoratedNode
{
    public GridObjectType Type;

    protected override bool IsMeant(AssetDBEntryAsset? item) => item?.GetComponent<AssetDBGridObjectComponent>()?.Type == Type;
}
