/*
 * Both views look a rarity up in authored maps. The first sets a cell's sprite, and
 * UIItemController calls it on every Setup if the cell has one; the second writes the name in a
 * label, colours it and sets the background.
 */
namespace Bramblemane.Game;

/// <summary>Gives a cell the look of its item's rarity.</summary>
[OnRectangle]
public sealed class UIItemRaritySpriteController : Component
{
    [Required]
    [Authored]
    private Image _image = null!;

    [Required]
    [Authored]
    private RaritySpriteAssetMap _raritySpriteAssetMap = null!;

    public void SetImageSpriteByRarity(ItemRarityType rarity) => _image.Sprite = _raritySpriteAssetMap.GetByType(rarity);
}

/// <summary>Names a rarity in its colour.</summary>
[OnRectangle]
public sealed class RarityTextBackground : Component
{
    [Required]
    [Authored]
    private Label _rarityText = null!;

    [Required]
    [Authored]
    private RarityColorAssetMap _rarityColorAssetMap = null!;

    [Required]
    [Authored]
    private Image _rarityBackground = null!;

    [Required]
    [Authored]
    private RaritySpriteAssetMap _rarityBackgroundAssetMap = null!;

    /// <summary>
    /// Common is also the fallback: a rarity without a case of its own gets that name.
    /// </summary>
    public static string NameOf(ItemRarityType rarity) => new LocalizationKey(rarity switch
    {
        ItemRarityType.Uncommon => LocalizationEnum.RARITY_UNCOMMON,
        ItemRarityType.Rare => LocalizationEnum.RARITY_RARE,
        ItemRarityType.SuperRare => LocalizationEnum.RARITY_SUPER_RARE,
        _ => LocalizationEnum.RARITY_COMMON,
    }).Text;

    public void SetupRarity(ItemRarityType rarity)
    {
        _rarityText.Text = NameOf(rarity);
        // If the map has no colour for the rarity, the label keeps the one it has.
        _rarityText.Color = _rarityColorAssetMap.GetByType(rarity)?.Color ?? _rarityText.Color;
        _rarityBackground.Sprite = _rarityBackgroundAssetMap.GetByType(rarity);
    }
}
