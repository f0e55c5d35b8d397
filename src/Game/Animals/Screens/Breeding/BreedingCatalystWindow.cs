/*
 * Builds its rows once, in Initialize: one for each unique owned item whose shopping category is
 * the authored tag, with the number owned. A tap on a row stores its item and closes the window.
 */
namespace Bramblemane.Game;

/// <summary>The catalysts that the player owns. Its opener reads <see cref="Catalyst"/> when it closes.</summary>
public sealed class BreedingCatalystWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private Template _listItemTemplate = null!;

    [Authored]
    [Required]
    private Transform _scrollContent = null!;

    [Authored]
    [Required]
    private Tag _inventoryTag = null!;

    /// <summary>Tells a player who has none where to get one.</summary>
    [Authored]
    [Required]
    private SceneObject _noneOwned = null!;

    /// <summary>
    /// Stays null if the window is closed without a tap on a row.
    /// </summary>
    public AssetDBEntryAsset? Catalyst { get; private set; }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        var owned = _userManager.LocalUser.Items;
        foreach (var item in owned.UniqueItems.Where(item => item.GetComponent<AssetDBShoppingComponent>()?.Category == _inventoryTag))
        {
            var row = _listItemTemplate.Instantiate(_scrollContent);
            row.Require<BreedingCatalystWindowItem>().Setup(item, owned.NumberOfItem(item));
            row.Require<Button>().Clicked.Add(_ =>
            {
                // Has to be set before Close, as the opener looks at it on closing.
                Catalyst = item;
                Close();
            });
        }

        // Counts the children after the rows are made, so the content must hold nothing else.
        _noneOwned.ActiveSelf = _scrollContent.Children.Count == 0;
    }
}
