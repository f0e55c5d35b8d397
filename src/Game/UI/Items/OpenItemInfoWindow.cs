/*
 * Passes the item of a cell on to a details window: Open looks up the cell's item, and the
 * callback given to OpenWindow fills in its texts, picture, rarity and tag.
 */
namespace Bramblemane.Game;

/// <summary>Opens the details of the item that a cell shows; a button calls it.</summary>
[OnRectangle]
public sealed class OpenItemInfoWindow : Component
{
    private static readonly Injected<UIManager> UIManager = new();
    private static readonly Injected<DatabaseManager> DatabaseManager = new();

    [Required]
    [Authored]
    [Opens<ItemAndDescriptionWindow>]
    private WindowHandle _itemAndDescriptionWindow = null!;

    [Authored]
    private UIItemController? _uiItemController;

    public void Open()
    {
        // The authored cell comes first, then one on this element; a cell that was not set up has
        // no item and opens nothing.
        if ((_uiItemController ?? Get<UIItemController>())?.Item is not { } item)
        {
            return;
        }

        UIManager.Required.OpenWindow<ItemAndDescriptionWindow>(_itemAndDescriptionWindow, window =>
        {
            window.Header = "";
            window.Title = item.HumanName;
            window.Description = item.HumanDescription;
            // Clothes are rendered on the player; if the database has no CLOTHES tag, every item
            // is rendered by itself.
            if (DatabaseManager.Required.Tags.GetTag(TagType.CLOTHES) is { } clothes && item.Category!.Is(clothes))
            {
                window.RenderAssetOnPlayer = item;
            }
            else
            {
                window.RenderAsset = item;
            }

            window.RarityByItem = item;
            window.Tag = item.Category;
        });
    }
}
