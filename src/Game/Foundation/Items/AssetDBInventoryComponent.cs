namespace Bramblemane.Game;

/// <summary>Something that is kept in the bag.</summary>
public sealed class AssetDBInventoryComponent : AssetDBEntryComponent
{
    public Tag? OverrideCategory;

    /// <summary>Never used up.</summary>
    public bool IsInfinite;

    public Tag? Category => OverrideCategory ?? Owner.Category;
}
