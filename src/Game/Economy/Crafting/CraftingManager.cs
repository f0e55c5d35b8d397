namespace Bramblemane.Game;

/// <summary>Makes things from ingredients. It keeps no state: a recipe is an item, and players who own it know it.</summary>
public sealed class CraftingManager : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    private ItemsController Items => _userManager.LocalUser.Items;

    /// <summary>Null, with an error, for an item that is no recipe.</summary>
    public static AssetDBRecipeComponent? Read(AssetDBEntryAsset recipe)
    {
        var component = recipe.GetComponent<AssetDBRecipeComponent>();
        if (component is null)
        {
            Log.OE(recipe, "Recipe does not contain", nameof(AssetDBRecipeComponent));
        }

        return component;
    }

    public void AddRecipe(AssetDBEntryAsset recipe)
    {
        if (!HasRecipe(recipe))
        {
            Items.AddItem(recipe);
        }
    }

    public bool HasRecipe(AssetDBEntryAsset recipe) => Items.HasItem(recipe);

    public bool CanUseRecipe(AssetDBEntryAsset recipe) => Read(recipe)?.NeededCounts.All(need => Items.HasItem(need.Key, need.Value)) == true;

    /// <summary>False when an ingredient is missing; nothing changes then.</summary>
    public bool CraftItem(AssetDBEntryAsset recipe)
    {
        if (!CanUseRecipe(recipe) || Read(recipe) is not { Result: { } result } component)
        {
            return false;
        }

        foreach (var (ingredient, count) in component.NeededCounts)
        {
            Items.TakeItem(ingredient, count);
        }

        Items.AddItem(result);
        AnalyticsHelper.Event(
            AnalyticsConstants.Events.Items.Crafted,
            (AnalyticsConstants.Keys.Id, result.Id),
            (AnalyticsConstants.Keys.Type, result.Category!.Name),
            (AnalyticsConstants.Keys.Rarity, result.Rarity.ToString()));
        return true;
    }

    /// <summary>In the order of the item database.</summary>
    public AssetDBEntryAsset[] GetAllPlayersRecipes() => _assetDBManager.GetManyByFilter<AssetDBRecipeComponent>((recipe, _) => HasRecipe(recipe));

    public AssetDBEntryAsset[] GetAllPlayersNewSeenRecipes() => Array.FindAll(GetAllPlayersRecipes(), Items.HasNewSeenItem);

    public bool HasNewRecipes() => GetAllPlayersNewSeenRecipes().Length > 0;

    public bool HasNewSeenItemsInlist(IEnumerable<AssetDBEntryAsset> items) => items.Any(Items.HasNewSeenItem);

    public bool HasNewSeenInCategory(Tag tag, IEnumerable<AssetDBEntryAsset> items) => HasNewSeenItemsInlist(items.Where(item => item.HasTag(tag)));
}
