namespace Bramblemane.Game;

/// <summary>The tabs of a shop or of the bag, in order.</summary>
public sealed class ItemCategoryAsset : DataAsset
{
    [Required]
    public Item[] Categories = [];

    public Tag[] Order => [.. Categories.Select(category => category.Tag!)];

    /// <summary>Only the very tag counts, not those above it.</summary>
    public Sprite? GetByTag(Tag tag) => Array.Find(Categories, category => category.Tag == tag)?.Sprite;

    protected override void Check(ContentCheck check) =>
        check.Require(Order.Distinct().Count() == Categories.Length, nameof(Categories), "names a tag twice");

    public sealed class Item
    {
        [Required]
        public Tag? Tag;

        [Required]
        public Sprite? Sprite;
    }
}
