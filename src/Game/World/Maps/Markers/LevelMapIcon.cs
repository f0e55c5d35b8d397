namespace Bramblemane.Game;

/// <summary>The picture of a marker, which all kinds of marker share.</summary>
[OnRectangle]
public sealed class LevelMapIcon : Component
{
    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private LevelMapElementAssetMap _assetMap = null!;

    public Sprite? Sprite
    {
        get => _image.Sprite;
        set => (_image.Sprite, _image.Enabled) = (value, value is not null);
    }

    public void Show(LevelMapElementType type) => Sprite = _assetMap.GetByType(type);
}
