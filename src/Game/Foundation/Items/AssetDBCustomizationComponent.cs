namespace Bramblemane.Game;

/// <summary>Something the rider wears.</summary>
public sealed class AssetDBCustomizationComponent : AssetDBEntryComponent
{
    public Tag? OverrideCategory;

    /// <summary>Shown in previews in place of what is worn.</summary>
    public Template? AlternativeTemplateForDisplay;

    /// <summary>Put on together with it.</summary>
    public AssetDBEntryAsset[] LinkedItems = [];

    public Tag? SlotCategory => OverrideCategory ?? Owner.Category;

    public bool HasLinkedItems => LinkedItems.Length > 0;
}
