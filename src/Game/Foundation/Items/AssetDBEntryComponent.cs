namespace Bramblemane.Game;

/// <summary>One thing an item can do or be.</summary>
public abstract class AssetDBEntryComponent
{
    public AssetDBEntryAsset Owner { get; internal set; } = null!;
}
