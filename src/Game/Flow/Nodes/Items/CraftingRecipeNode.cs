/*
 * Checks for and hands out a recipe and its ingredients: the recipe goes through the crafting
 * manager, while ingredients are counted in and added to the user's items, following the recipe
 * component's NeededCounts.
 */
namespace Bramblemane.Game;

/// <summary>Teaches the player a recipe, or gives what it takes.</summary>
public sealed class CraftingRecipeNode : FlowRunnerNode
{
    private readonly Injected<CraftingManager> _craftingManager = new();

    public Input<AssetDBEntryAsset> Recipe;

    [Output]
    public bool HasRecipe => _craftingManager.Required.HasRecipe(GetRecipe());

    /// <summary>
    /// Also true for a recipe that needs nothing, since All holds for an empty sequence.
    /// </summary>
    [Output]
    public bool HasIngredients => GetIngredientsMap().All(need => User.Items.HasItem(need.Key, need.Value));

    [RunnerInput]
    public void GiveRecipe() => _craftingManager.Required.AddRecipe(GetRecipe());

    /// <summary>Gives only what is missing.</summary>
    [RunnerInput]
    public void GiveIngredients()
    {
        foreach (var (item, needed) in GetIngredientsMap())
        {
            // With 5 needed and 2 held, 3 are added; with 5 or more held the difference is not
            // above zero and the item is skipped.
            if (needed - User.Items.NumberOfItem(item) is > 0 and var missing)
            {
                User.Items.AddItem(item, missing);
            }
        }
    }

    private AssetDBEntryAsset GetRecipe() => Recipe.Read() ?? throw NodeError("Recipe is not specified");

    private IEnumerable<KeyValuePair<AssetDBEntryAsset, int>> GetIngredientsMap() =>
        (GetRecipe().GetComponent<AssetDBRecipeComponent>() ?? throw NodeError("Recipe object doesn't have a recipe component attached to it"))
        .NeededCounts;
}
