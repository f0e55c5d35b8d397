namespace Bramblemane.Game;

/// <summary>The picture of something that a horse wears, grey unless it is the one in question.</summary>
[OnRectangle]
public sealed class CustomizedHorseAccessoryItem : Component
{
    [Sibling]
    private Image _icon = null!;

    [Authored]
    [Required]
    private ImageMaterial _grayscaleMaterial = null!;

    public void Setup(AssetDBEntryAsset item, bool isActive)
    {
        _icon.Material = isActive ? null : _grayscaleMaterial;
        _icon.ShowPictureOf(item);
    }
}
