namespace Bramblemane.Game;

/// <summary>One asset of several.</summary>
public sealed class AssetContainerMultipleNode : FlowBaseNode
{
    [Required]
    public Input<AssetContainerMultipleAsset> Container;

    /// <summary>The place of <see cref="DataAsset"/> in the container, counted from 0.</summary>
    public Input<int> Index;

    [Output]
    public DataAsset DataAsset => GetContainer().DataAssets is var assets && Index.Read() is var index && (uint)index < assets.Length
        ? assets[index]
        : throw NodeError("The container has no asset with index", Index.Read());

    /// <summary>Another on every read.</summary>
    [Output]
    public DataAsset RandomValue => GetContainer().GetRandomValue();

    private AssetContainerMultipleAsset GetContainer() => Container.Read() ?? throw NodeError("No Asset Container Multiple defined.");
}
