namespace Bramblemane.Game;

/// <summary>Gives a cell the look of its item's rarity.</summary>
[OnRectangle]
public sealed class UIItemRaritySpriteController : Component
{
    [Required]
    [Authored]
    private Image? _image;

    [Required]
    [Authored]
    private RaritySpriteAssetMap? _raritySpriteAssetMap;

    public void SetImageSpriteByRarity(ItemRarityType rarity) => _image!.Sprite = _raritySpriteAssetMap!.GetByType(rarity);
}

/// <summary>Names a rarity in its colour.</summary>
[OnRectangle]
public sealed class RarityTextBackground : Component
{
    [Required]
    [Authored]
    private Label? _rarityText;

    [Required]
    [Authored]
    private RarityColorAssetMap? _rarityColorAssetMap;

    [Required]
    [Authored]
    private Image? _rarityBackground;

    [Required]
    [Authored]
    private RaritySpriteAssetMap? _rarityBackgroundAssetMap;

    public void SetupRarity(ItemRarityType rarity)
    {
        _rarityText!.Text = rarity.ToString().SplitCase();
        _rarityText.Color = _rarityColorAssetMap!.GetByType(rarity)?.Color ?? _rarityText.Color;
        _rarityBackground!.Sprite = _rarityBackgroundAssetMap!.GetByType(rarity);
    }
}
