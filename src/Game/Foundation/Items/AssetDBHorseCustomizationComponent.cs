namespace Bramblemane.Game;

/// <summary>Something a horse wears, in one place or several.</summary>
public sealed class AssetDBHorseCustomizationComponent : AssetDBEntryComponent
{
    public Tag[] SlotCategories = [];

    public IReadOnlyList<Tag> Categories => SlotCategories;

    public bool HasTag(Tag tag) => SlotCategories.Any(category => category.Is(tag));
}
