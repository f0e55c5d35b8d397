namespace Bramblemane.Game;

/// <summary>The tabs of a shop or of the bag, in order.</summary>
public sealed class ItemCategoryAsset : DataAsset
{
    [Required]
    public Item[] Categories = [];

    public Tag[] Order => [.. Categories.Select(category => category.Tag!)];

    public sealed class Item
    {
        [Required]
        public Tag? Tag;
    }
}
