/*
 * Initialize binds the row to a recipe and fills in what stays the same, the picture and
 * description of the result. SetupAvailability needs that done first, as it reads the recipe and
 * the item view, and can be repeated whenever the user's items or quests change. OnToggle shows
 * whether the row is selected.
 */
namespace Bramblemane.Game;

/// <summary>The row of one recipe in the crafting window.</summary>
[OnRectangle]
public sealed class CraftingRecipeListSelection : Component
{
    [Inject]
    private CraftingManager _craftingManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    /// <summary>Shows what the recipe makes.</summary>
    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private SceneObject _unavailableOverlay = null!;

    [Required]
    [Authored]
    private UISelectableItem _selectableItem = null!;

    [Required]
    [Authored]
    private QuestItemIndicator _questItemIndicator = null!;

    [Authored]
    private float _toggledScale = 1.15f;

    [Required]
    [Authored]
    public OffersIndicator NewIndicator { get; private set; } = null!;

    /// <summary>
    /// Null until Initialize has run.
    /// </summary>
    public AssetDBEntryAsset Recipe { get; private set; } = null!;

    public void Initialize(AssetDBEntryAsset recipe)
    {
        Recipe = recipe;
        _selectableItem.Enable(true);
        NewIndicator.ShowNew(_userManager.LocalUser.Items.HasNewSeenItem(recipe));
        // Read logs an error for an item that is no recipe; the picture and text are then left
        // untouched.
        if (CraftingManager.Read(recipe)?.Result is { } result)
        {
            _itemView.Setup(result);
            _body.Text = result.HumanDescription;
        }
    }

    /// <summary>Whether it can be made and whether a quest wants it both change with every craft.</summary>
    public void SetupAvailability()
    {
        _unavailableOverlay.ActiveSelf = !_craftingManager.CanUseRecipe(Recipe);
        // Asks about the result and not the recipe; a view without an item counts as not wanted.
        var isWanted = _itemView.Item is { } result && _quest2Manager.IsItemUsedByCurrentQuest(result);
        // The default state stands both for an item that is not wanted and for a user without a
        // current quest.
        _questItemIndicator.SetState(isWanted ? _userManager.LocalUser.Quests2.GetCurrentQuest()?.Type ?? default : default);
    }

    public void OnToggle(bool selected)
    {
        _selectableItem.Select(selected, animate: false);
        // Sets the scale outright instead of multiplying it, so repeated toggles do not add up.
        Transform.LocalScale = new Vector3(selected ? _toggledScale : 1);
        if (selected)
        {
            // Deselecting does not bring the mark back; only Initialize can show it again here.
            NewIndicator.ShowNew(false);
        }
    }
}
