/*
 * Shows the crafting button once a stored flag is set or the player has a recipe, and marks it
 * with a pip when there are new ones. Both answers go through Crafting, which is null until the
 * local user is loaded. A newly seen recipe item lights the pip and has the conditions checked
 * again.
 */
namespace Bramblemane.Game;

/// <summary>Opens the crafting window, once the story has introduced it or the player holds a recipe.</summary>
public sealed class HUDCraftingButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    private readonly Injected<UserManager> _userManager = new();
    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    /// <summary>
    /// Read only through Crafting, so it is not asked for before a user is loaded.
    /// </summary>
    private readonly Injected<CraftingManager> _craftingManager = new();

    [Required]
    [Authored]
    [Opens<CraftingWindow>]
    private WindowHandle _craftingWindow = null!;

    [Required]
    [Authored]
    private StorageParameterBool _showButtonStorageParameter = null!;

    [Required]
    [Authored]
    private OffersIndicator _newRecipePip = null!;

    /// <summary>
    /// Without a loaded user the button stays hidden whatever the flag says, because the flag is
    /// read only after Crafting has a value.
    /// </summary>
    public override bool ConditionsFulfilled =>
        Crafting is { } crafting && (_storageParametersManager.GetValueOrDefault(_showButtonStorageParameter) || crafting.GetAllPlayersRecipes().Length > 0);

    /// <summary>
    /// A null Crafting compares as not true, so no user means no new recipes.
    /// </summary>
    public bool HasNewSeenRecipes => Crafting?.HasNewRecipes() == true;

    /// <summary>Null where a HUD is shown without a player.</summary>
    private CraftingManager? Crafting => _userManager.Get is { LocalUser.IsLoaded: true } ? _craftingManager.Get : null;

    public void OnClick() => _uiManager.OpenWindow(_craftingWindow);

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        _newRecipePip.ShowNew(HasNewSeenRecipes);
    }

    protected override void OnStart() => _newRecipePip.SetState(HasNewSeenRecipes ? OffersIndicator.State.IconUpdated : OffersIndicator.State.None);

    protected override void SubscribeToEvents() => this.ListenWhileEnabled<Player.ItemChangedEvent>(OnItemChanged);

    private void OnItemChanged(Player.ItemChangedEvent changed)
    {
        // More of a recipe item already seen does not light the pip again, and items without a
        // recipe component are ignored.
        if (changed.FirstTimeSeen && changed.Item.GetComponent<AssetDBRecipeComponent>() is not null)
        {
            _newRecipePip.SetState(OffersIndicator.State.IconUpdated);
            // The first recipe can make ConditionsFulfilled true, so a hidden button needs this
            // check to appear.
            VerifyConditions();
        }
    }
}
