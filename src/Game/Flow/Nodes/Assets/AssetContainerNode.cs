namespace Bramblemane.Game;

/// <summary>What a container holds now; the game may have changed it.</summary>
public sealed class AssetContainerNode : FlowBaseNode
{
    [Required]
    public Input<AssetContainerAsset> Container;

    [Output]
    public DataAsset? DataAsset => (Container.Read() ?? throw NodeError("No Asset Container defined.")).ContainerObject;
}
