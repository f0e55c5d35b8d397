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

    public void Setup(Tag tag)
    {
        Tag = tag;
        _image.Sprite = _categories.GetByTag(tag) ?? _image.Sprite;
    }
}
