namespace Bramblemane.Game;

/// <summary>A fixed asset that several nodes can read.</summary>
public sealed class AssetReferenceNode : FlowBaseNode
{
    [Required]
    public Input<DataAsset> Asset;

    [Output]
    public DataAsset DataAsset => Asset.Read() ?? throw NodeError("No DataAsset defined.");
}
