/*
 * Checks crafting in two ways: straight through the crafting manager for each recipe asset, and
 * through the windows as a player taps them. Both tests arrive in the village and put the
 * ingredients straight into the account. In the second test each step depends on the windows and
 * the stock that the steps before it have left.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Shopping;

namespace Bramblemane.Game.Tests;

public sealed class CraftingTests
{
    private static CraftingManager Crafting => GameLevel.Instance!.Get<CraftingManager>()!;

    [Fact]
    public void Every_recipe_needs_all_its_ingredients_and_uses_up_all_but_hay()
    {
        using var run = Arrive();
        foreach (var item in Assets.AllOf<AssetDBEntryAsset>().Where(item => item.GetComponent<AssetDBRecipeComponent>() is not null))
        {
            var recipe = item.GetComponent<AssetDBRecipeComponent>()!;
            // Leaves out just the first ingredient. The account is shared by all rounds, so hay
            // left over from one recipe would let this check fail if a later recipe had hay as its
            // first ingredient.
            Array.ForEach(recipe.Ingredients[1..], ingredient => Owner.Items.AddItem(ingredient));
            // The refused attempt must use up nothing, since only the first ingredient is added
            // before the next attempt succeeds.
            Assert.False(Crafting.CraftItem(item));
            Owner.Items.AddItem(recipe.Ingredients[0]);
            Assert.True(Crafting.CraftItem(item));
            Assert.Equal(1, Owner.Items.NumberOfItem(recipe.Result!));
            Assert.All(recipe.Ingredients, ingredient => Assert.Equal(ingredient.Name == "Meadow hay", Owner.Items.HasItem(ingredient)));
        }
    }

    [Fact]
    public void A_player_cooks_and_builds_from_the_button_that_a_recipe_brings()
    {
        using var run = Arrive();
        using var ears = new Ears("CraftedItem2 OnSuccess; CraftedItem OnItem, Item: Apple flapjack");
        Assert.Null(Widget.FindPlace(new LocalizationKey(LocalizationEnum.HUD_CRAFT).Text));
        Array.ForEach(["Recipe: Apple flapjack", "Recipe: Nut brittle", "Recipe: Owl box", "Recipe: Owl box"], recipe => Crafting.AddRecipe(Item(recipe)));
        Array.ForEach(["Windfall apple", "Meadow hay", "Birch bark", "Oak twig"], ingredient => Owner.Items.AddItem(Item(ingredient), 3));
        run.Step(40).Picture("crafting button").Tap(LocalizationEnum.HUD_CRAFT).Step(30).Picture("recipes");
        run.Tap(LocalizationEnum.CRAFTING_MAKE).Step(100).Picture("cooking").Dismiss();
        run.StepUntil(() => Screens.NumWindowsOpen == 2).Step(80).Picture("cooked").Dismiss().Picture("lacking");
        Assert.Empty(ears.Unheard);
        // One of the three apples is left, so a flapjack takes two. The owl box recipe was added
        // twice but is held once.
        Assert.Equal((1, 1, 1), (Count("Apple flapjack"), Count("Windfall apple"), Count("Recipe: Owl box")));
        Assert.Null(Widget.FindPlace(new LocalizationKey(LocalizationEnum.CRAFTING_MAKE).Text));

        // With one apple the make button is gone, so the window is called directly to bring up the
        // list of what is missing.
        Shown<CraftingWindow>().CraftSelectedRecipe();
        Assert.Equal(["Windfall apple"], Cells(Shown<CraftingMissingIngredientWindow>()));
        run.Step(20).Picture("missing").Dismiss().Choose("Meadow hay").Picture("ingredient").Dismiss();

        run.Tap("RecipeDecor").Step(5).Tap(LocalizationEnum.CRAFTING_MAKE).Step(78).Picture("building");

        // A change of area in the middle of the show must not leave the input switched off.
        Screens.CloseAllWindows();
        run.Step(40).Tap(LocalizationEnum.HUD_CRAFT);
        // The owl box is in the bag although its show was cut short.
        Assert.Equal((1, false), (Count("Owl box"), Crafting.HasNewRecipes()));
    }
}
