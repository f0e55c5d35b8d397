namespace Bramblemane.Game;

/// <summary>Something the rider wears.</summary>
public sealed class AssetDBCustomizationComponent : AssetDBEntryComponent
{
    public Tag? OverrideCategory;

    /// <summary>Put on together with it.</summary>
    public AssetDBEntryAsset[] LinkedItems = [];

    [Authored]
    private WeakTemplate? _alternativeTemplateForDisplay;

    /// <summary>Shown in previews in place of what is worn.</summary>
    public Template? AlternativeTemplateForDisplay => _alternativeTemplateForDisplay?.Template;

    public Tag? SlotCategory => OverrideCategory ?? Owner.Category;
}
