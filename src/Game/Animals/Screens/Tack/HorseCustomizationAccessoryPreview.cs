namespace Bramblemane.Game;

/// <summary>Shows what the horse wears in one place, or the sign of the place while it is empty.</summary>
[OnRectangle]
public sealed class HorseCustomizationAccessoryPreview : Component
{
    [Authored]
    [Required]
    private Image _categoryImage = null!;

    [Authored]
    [Required]
    private Image _previewImage = null!;

    public AssetDBEntryAsset? Asset { get; private set; }

    public bool IsOccupied => Asset is not null;

    public void Setup(Sprite? sign) => _categoryImage.Sprite = sign;

    public void Show(AssetDBEntryAsset? worn)
    {
        if (worn is not null && worn != Asset)
        {
            _previewImage.ShowPictureOf(worn);
        }

        Asset = worn;
        _previewImage.SceneObject.ActiveSelf = IsOccupied;
        _categoryImage.SceneObject.ActiveSelf = !IsOccupied;
    }
}
