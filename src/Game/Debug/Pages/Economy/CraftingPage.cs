/*
 * Lists the recipes by crafting type, each as a row named after its result. Setup groups them and
 * AddRecipe builds the row, whose buttons hand out the recipe, its ingredients or the finished
 * item.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Gives a recipe, its ingredients or what it makes.</summary>
public sealed class CraftingPage : Page
{
    [Inject]
    private CraftingManager _craftingManager = null!;

    public override string Title => "Crafting";

    protected override void Setup()
    {
        var recipes = Core.Require<AssetDBManager>().GetManyByFilter<AssetDBRecipeComponent>();
        // Groups follow the order of the enum's values, not of their names.
        foreach (var group in recipes.GroupBy(recipe => CraftingManager.Read(recipe)!.CraftingType).OrderBy(group => group.Key))
        {
            // Recipes of type None are still listed, only without a heading.
            if (group.Key != CraftingType.None)
            {
                Rows.AddHeading(group.Key.ToString());
            }

            foreach (var recipe in group)
            {
                AddRecipe(recipe);
            }
        }
    }

    private void AddRecipe(AssetDBEntryAsset recipe)
    {
        var parts = CraftingManager.Read(recipe)!;
        var result = parts.Result!;
        var row = Rows.Add(result.HumanName);
        // The recipe is offered only while the player lacks it; ingredients and result can be
        // given repeatedly.
        if (!_craftingManager.HasRecipe(recipe))
        {
            row.Button("Give Recipe", () => _craftingManager.AddRecipe(recipe));
        }

        row.Button("Give Ingredients", () => Array.ForEach(parts.Ingredients, ingredient => User.Items.AddItem(ingredient)))
            .Button($"Give {result.HumanName}", () => User.Items.AddItem(result));
    }
}
