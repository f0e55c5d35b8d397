namespace Bramblemane.Game;

public enum CraftingType
{
    None,
    Food,
    HomeDecor,
}

/// <summary>Knows how something is made.</summary>
public sealed class AssetDBRecipeComponent : AssetDBEntryComponent
{
    public CraftingType CraftingType = CraftingType.Food;

    /// <summary>An item that stands here twice is needed twice.</summary>
    public AssetDBEntryAsset[] Ingredients = [];

    [Required]
    public AssetDBEntryAsset? Result;
}
