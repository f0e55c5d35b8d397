namespace Bramblemane.Game;

/// <summary>The asset that the graph was handed by its caller.</summary>
public sealed class AssetOverrideNode : FlowBaseNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    [Output]
    public DataAsset DataAsset => Find() ?? throw NodeError("DataAsset with override id", OverrideId.Read()?.Name, "is not set.");

    [Output]
    public bool Has => Find() is not null;

    private DataAsset? Find() => FindOverride(OverrideId.Read(), static overrides => overrides.Assets);
}
