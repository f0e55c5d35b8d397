/*
 * Draws a recipe's result as a rendered sprite and decides whether the craft button responds.
 * Setup overwrites picture, visibility and button together, so it can be called again after each
 * change.
 */
namespace Bramblemane.Game;

/// <summary>Shows what the chosen recipe makes, above the button that makes it.</summary>
[OnRectangle]
public sealed class CraftingResultDisplay : Component
{
    private const int PictureSize = 512;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Required]
    [Authored]
    private Image _image = null!;

    [Required]
    [Authored]
    private Button _button = null!;

    public void Setup(AssetDBRecipeComponent? recipe, bool canCraft)
    {
        _image.Sprite = recipe?.Result is { } result ? _objectScreenshotterManager.GetSpriteWithSize(result, PictureSize, PictureSize) : null;
        // Visibility follows the recipe, not its Result: a recipe without a result leaves the
        // object active with a null sprite.
        _image.SceneObject.ActiveSelf = recipe is not null;
        _button.Interactable = canCraft;
    }
}
