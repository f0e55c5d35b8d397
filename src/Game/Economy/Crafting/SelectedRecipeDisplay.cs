namespace Bramblemane.Game;

/// <summary>Names the chosen recipe and lists what it takes, with what is lacking first.</summary>
[OnRectangle]
public sealed class SelectedRecipeDisplay : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Required]
    [Authored]
    private Label _recipeNameText = null!;

    [Required]
    [Authored]
    private Template _ingredientTemplate = null!;

    [Required]
    [Authored]
    private Transform _ingredientParent = null!;

    /// <summary>Without a recipe the panel is empty.</summary>
    public void Setup(AssetDBRecipeComponent? recipe)
    {
        _recipeNameText.Text = recipe?.Result?.HumanName ?? "";
        _ingredientParent.DestroyCells();
        var items = _userManager.LocalUser.Items;
        foreach (var (ingredient, needed) in recipe?.NeededCounts.OrderBy(need => items.HasItem(need.Key, need.Value)).ToArray() ?? [])
        {
            var cell = _ingredientTemplate.Instantiate(_ingredientParent).Require<CraftingSelectedRecipeIngredient>();
            cell.Setup(ingredient, items.NumberOfItem(ingredient), needed);
        }
    }
}
