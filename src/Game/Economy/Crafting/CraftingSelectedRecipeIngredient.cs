/*
 * Fills one cell with an ingredient and its owned and needed counts, and opens the ingredient
 * window for the item that Setup gave to the item view, so Setup has to come before OpenWindow.
 */
namespace Bramblemane.Game;

/// <summary>One ingredient of the chosen recipe: how many the player has of how many it takes.</summary>
[OnRectangle]
public sealed class CraftingSelectedRecipeIngredient : Component
{
    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    [Required]
    [Authored]
    private Label _amountText = null!;

    [Required]
    [Authored]
    private Label _maxAmountText = null!;

    [Required]
    [Authored]
    private Image _frameImage = null!;

    [Required]
    [Authored]
    [Opens<CraftingIngredientWindow>]
    private WindowHandle _ingredientWindowHandle = null!;

    [Authored]
    private Rgba _frameUnavailableColor = Rgba.White;

    [Authored]
    private Rgba _numberUnavailableColor = Rgba.White;

    public void Setup(AssetDBEntryAsset ingredient, int owned, int needed)
    {
        _itemView.Setup(ingredient);
        // Capped at the need: 7 owned of 3 needed reads 3/3, while 1 owned reads 1/3.
        _amountText.Text = $"{Math.Min(owned, needed)}";
        _maxAmountText.Text = $"/{needed}";
        // Colours change only for a shortage and are not set back, so a cell is meant for one
        // Setup; SelectedRecipeDisplay instantiates new cells each time.
        if (owned < needed)
        {
            _amountText.Color = _numberUnavailableColor;
            _frameImage.Color = _frameUnavailableColor;
        }
    }

    public void OpenWindow() => _uiManager.OpenWindow<CraftingIngredientWindow>(_ingredientWindowHandle, window => window.Item = _itemView.Item!);
}
