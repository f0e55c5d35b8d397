namespace Bramblemane.Game;

/// <summary>Something that stands on a <see cref="Grid"/>.</summary>
public class GridObject : Component
{
    /// <summary>The item it was placed from.</summary>
    public AssetDBEntryAsset? AssetData;
}
