/*
 * Setup compares the recipe's needs with what the local user owns, adds one picture for each
 * ingredient that falls short, and picks the wording for one or several. Initialize only lets the
 * back button close the window.
 */
namespace Bramblemane.Game;

/// <summary>Shows the ingredients that a recipe still lacks.</summary>
public sealed class CraftingMissingIngredientWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Required]
    [Authored]
    private Label _title = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private Template _ingredientImageTemplate = null!;

    [Required]
    [Authored]
    private Transform _missingIngredientsImagesParent = null!;

    [Required]
    [Authored]
    private LocalizationKey _missingSingleTitle = null!;

    [Required]
    [Authored]
    private LocalizationKey _missingSingleBody = null!;

    [Required]
    [Authored]
    private LocalizationKey _missingMultipleTitle = null!;

    [Required]
    [Authored]
    private LocalizationKey _missingMultipleBody = null!;

    /// <summary>
    /// Pictures are added and none removed, so a second call on the same window would append to the
    /// first one's.
    /// </summary>
    public void Setup(AssetDBRecipeComponent recipe)
    {
        var items = _userManager.LocalUser.Items;
        // Made an array because the loop and both texts use the same result.
        var missing = recipe.NeededCounts.Where(need => !items.HasItem(need.Key, need.Value)).ToArray();
        foreach (var (ingredient, needed) in missing)
        {
            var picture = _ingredientImageTemplate.Instantiate(_missingIngredientsImagesParent).Require<UIItemController>();
            // Shows the shortfall and not the whole need: 5 needed and 2 owned gives 3.
            picture.Setup(ingredient, needed - items.NumberOfItem(ingredient));
        }

        // Counts kinds and not pieces: lacking three of a single ingredient still takes the single
        // wording.
        _title.Text = (missing.Length > 1 ? _missingMultipleTitle : _missingSingleTitle).Text;
        _body.Text = (missing.Length > 1 ? _missingMultipleBody : _missingSingleBody).Text;
    }

    public override void Initialize() => CanCloseWithBackButton = true;
}
