/*
 * Makes a stool through the crafting window when the ingredients suffice, and books it against
 * them by the number of stools held.
 */
using Bramblemane.Game;
using static Bramblemane.Game.LocalizationEnum;

namespace Bramblemane.Endurance;

/// <summary>Builds by the one recipe that the player has for decor.</summary>
internal sealed class Crafting() : Deed("stools", Decorating.Yard)
{
    public override int Count => User.Items.NumberOfItem(Recipe.Result!);

    /// <summary>
    /// An ingredient costs one per stool for each time it is listed: 2 stools and an ingredient
    /// listed twice give two entries of -2.
    /// </summary>
    public override IEnumerable<Entry> Entries =>
        [new(Recipe.Result!.Name, Count), .. Recipe.Ingredients.Select(ingredient => new Entry(ingredient.Name, -Count))];

    public override bool CanDo => Recipe.NeededCounts.All(need => User.Items.HasItem(need.Key, need.Value));

    private static AssetDBRecipeComponent Recipe => CraftingManager.Read(Item("Recipe: Mushroom stool"))!;

    public override IEnumerable<string> Do() => Tap(Text(HUD_CRAFT), "RecipeDecor", Text(CRAFTING_MAKE));
}
