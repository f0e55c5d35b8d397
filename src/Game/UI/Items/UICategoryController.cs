namespace Bramblemane.Game;

/// <summary>Shows a category of items by its icon.</summary>
[OnRectangle]
public sealed class UICategoryController : Component
{
    [Required]
    [Authored]
    private Image _image = null!;

    [Required]
    [Authored]
    private ItemCategoryAsset _categories = null!;

    public Tag? Tag { get; private set; }

    /// <summary>A tab that serves several lists is told whose icons to show.</summary>
    public void Setup(Tag tag, ItemCategoryAsset? categories = null)
    {
        Tag = tag;
        _image.Sprite = (categories ?? _categories).GetByTag(tag) ?? _image.Sprite;
    }
}
