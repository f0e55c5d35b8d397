/*
 * Initialize fills the view and the text from Item, so the opener has to set Item before that
 * runs.
 */
namespace Bramblemane.Game;

/// <summary>Describes one ingredient.</summary>
public sealed class CraftingIngredientWindow : Window
{
    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    /// <summary>Set by the opener of the window.</summary>
    public AssetDBEntryAsset Item { get; set; } = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _itemView.Setup(Item);
        _body.Text = Item.HumanDescription;
    }
}
