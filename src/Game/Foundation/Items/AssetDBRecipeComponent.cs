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

    /// <summary>How many of each ingredient it takes, in the order in which they are first named.</summary>
    public IEnumerable<KeyValuePair<AssetDBEntryAsset, int>> NeededCounts => Ingredients.CountBy(ingredient => ingredient);
}
