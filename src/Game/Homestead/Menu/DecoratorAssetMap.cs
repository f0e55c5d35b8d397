namespace Bramblemane.Game;

/// <summary>The categories of the decorator menu, in the order of its bar.</summary>
public sealed class DecoratorAssetMap : DataAsset
{
    [Required]
    public List<DecoratorAssetEntry> DecoratorAssets = [];
}
