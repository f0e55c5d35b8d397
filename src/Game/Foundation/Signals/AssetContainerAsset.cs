namespace Bramblemane.Game;

/// <summary>Hands one asset of any kind to a flow graph.</summary>
public sealed class AssetContainerAsset : DataAsset
{
    [Required]
    public DataAsset? ContainerObject;
}

/// <summary>Hands several assets of any kind to a flow graph.</summary>
public sealed class AssetContainerMultipleAsset : DataAsset
{
    public DataAsset[] DataAssets = [];

    public DataAsset GetRandomValue() => DataAssets[Chance.Source.Next(DataAssets.Length)];

    protected override void Check(ContentCheck check) =>
        check.Require(DataAssets.Length > 0, nameof(DataAssets), "must not be empty");
}
