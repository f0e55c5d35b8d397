/*
 * Groups the player's recipes by category, lists those of the chosen tab and crafts the selected
 * one. Initialize builds the lookup and sets up the tabs; choosing a tab rebuilds the cells and
 * selects the first, and each selection goes through UpdateAvailability to refresh the panels. A
 * successful craft plays the sequence mapped to the recipe's type, or goes straight to the done
 * window if there is none. Input is disabled while a sequence plays and is given back by
 * ShowResult or, failing that, by OnClose.
 */
namespace Bramblemane.Game;

/// <summary>The player's recipes by kind, what the chosen one takes, and the button that makes it.</summary>
public sealed class CraftingWindow : Window
{
    private readonly ViewPortIndicatorClearer _viewPortIndicatorClearer = new();
    /// <summary>
    /// Cells of the selected category only. OnSelectedCategory clears and refills it along with the
    /// scroll view.
    /// </summary>
    private readonly List<CraftingRecipeListSelection> _listRecipes = [];

    [Inject]
    private CraftingManager _craftingManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Required]
    [Authored]
    private CategoryTabs _tabs = null!;

    [Required]
    [Authored]
    private ItemCategoryAsset _categories = null!;

    [Required]
    [Authored]
    private ScrollView _scrollRect = null!;

    [Required]
    [Authored]
    private Transform _craftingRecipesListParent = null!;

    [Required]
    [Authored]
    private Template _craftingRecipeListSelectionTemplate = null!;

    /// <summary>Shown to a player who knows no recipe yet.</summary>
    [Authored]
    private SceneObject? _noRecipesHint;

    [Required]
    [Authored]
    private SelectedRecipeDisplay _selectedRecipeDisplay = null!;

    [Required]
    [Authored]
    private CraftingResultDisplay _craftingResultDisplay = null!;

    /// <summary>Switched on while a sequence plays.</summary>
    [Required]
    [Authored]
    private SceneObject _stage = null!;

    [Required]
    [Authored]
    private RTRawImageRenderer _rtRenderer = null!;

    [Authored]
    private Dictionary<CraftingType, Template> _craftingSequenceMap = [];

    [Required]
    [Authored]
    [Opens<CraftingMissingIngredientWindow>]
    private WindowHandle _missingIngredientWindow = null!;

    [Required]
    [Authored]
    [Opens<CraftingDoneWindow>]
    private WindowHandle _craftingDoneWindow = null!;

    /// <summary>
    /// Filled once by Initialize and not updated afterwards, so the tabs and lists show the recipes
    /// known at that moment.
    /// </summary>
    private ILookup<Tag?, AssetDBEntryAsset> _recipesByTag = null!;
    private SceneObject? _craftingSequenceObject;
    /// <summary>
    /// True only between this window's DisableInputModule and its EnableInputModule, so closing
    /// does not enable input that the window never disabled.
    /// </summary>
    private bool _holdsInput;

    public AssetDBEntryAsset? CurrentSelectedRecipe { get; private set; }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        var recipes = _craftingManager.GetAllPlayersRecipes();
        _recipesByTag = recipes.ToLookup(CategoryOf);
        _noRecipesHint?.ActiveSelf = recipes.Length == 0;
        _viewPortIndicatorClearer.Setup(_scrollRect, _userManager.LocalUser.Items.ClearNewSeenItem);
        // On a first opening nothing is selected, so this empties the detail panels; they stay
        // that way if no category has a recipe.
        UpdateAvailability();
        // Needs _recipesByTag, both to keep only categories that hold a recipe and because
        // OnSelectedCategory reads it. The starting tab is the category of the first recipe that
        // has one; a recipe matching no category appears under no tab.
        _tabs.Setup(_categories, _categories.Order.Where(_recipesByTag.Contains), OnSelectedCategory, recipes.Select(CategoryOf).OfType<Tag>().FirstOrDefault());
    }

    public void CraftSelectedRecipe()
    {
        if (CurrentSelectedRecipe is not { } item || CraftingManager.Read(item) is not { } recipe)
        {
            return;
        }

        var success = _craftingManager.CraftItem(item);
        // Raised for failed attempts as well, with the outcome in the event.
        EventManager<Player.CraftedItemEvent>.Invoke(new(recipe.Result!, success));
        if (success)
        {
            // Only the result and its button are refreshed now. Ingredient counts and list cells
            // wait for UpdateAvailability, which runs when the done window closes.
            _craftingResultDisplay.Setup(recipe, _craftingManager.CanUseRecipe(item));
            PlaySequence(recipe);
        }
        else
        {
            _uiManager.OpenWindow<CraftingMissingIngredientWindow>(_missingIngredientWindow, window => window.Setup(recipe));
        }
    }

    public void UpdateAvailability()
    {
        var recipe = CurrentSelectedRecipe is null ? null : CraftingManager.Read(CurrentSelectedRecipe);
        _selectedRecipeDisplay.Setup(recipe);
        // A non-null recipe implies a non-null CurrentSelectedRecipe, which is what the
        // null-forgiving operator rests on.
        _craftingResultDisplay.Setup(recipe, recipe is not null && _craftingManager.CanUseRecipe(CurrentSelectedRecipe!));
        _listRecipes.ForEach(cell => cell.SetupAvailability());
    }

    protected override IEnumerator<Wait?> OnClose()
    {
        // Closing in the middle of a sequence has to give input back, since ShowResult may not
        // have run yet.
        ReleaseInput();
        _viewPortIndicatorClearer.Destroy();
        yield break;
    }

    protected override void OnDestroy() => _viewPortIndicatorClearer.Destroy();

    /// <summary>
    /// The first match in the order of the categories wins: a recipe tagged for the second and the
    /// fourth is listed under the second alone.
    /// </summary>
    private Tag? CategoryOf(AssetDBEntryAsset recipe) => Array.Find(_categories.Order, category => recipe.HasTag(category));

    private void OnSelectedCategory(Tag category)
    {
        _viewPortIndicatorClearer.EmptyRectItemIdDictionary();
        _listRecipes.Clear();
        _scrollRect.Reset(_craftingRecipesListParent);
        foreach (var recipe in _recipesByTag[category])
        {
            var cell = _craftingRecipeListSelectionTemplate.Instantiate(_craftingRecipesListParent).Require<CraftingRecipeListSelection>();
            cell.Initialize(recipe);
            cell.Require<Button>().Clicked.Add(_ => OnRecipeClicked(recipe));
            cell.Get<FindMeBehaviour>()?.Parameter = recipe.Id;
            _listRecipes.Add(cell);
            // Only cells marked new are handed to the clearer, keyed by recipe id; the ids of the
            // previous category were dropped above.
            if (cell.NewIndicator.CurrentState == OffersIndicator.State.IconNew)
            {
                _viewPortIndicatorClearer.AddItemIdItemPair(recipe.Id, cell);
            }
        }

        // Index 0 exists because Initialize gives the tabs only categories that hold at least one
        // recipe.
        OnRecipeClicked(_listRecipes[0].Recipe);
        _scrollRect.WaitOneFrameThen(_viewPortIndicatorClearer.TrySaveItemsInView);
    }

    private void OnRecipeClicked(AssetDBEntryAsset recipe)
    {
        CurrentSelectedRecipe = recipe;
        _listRecipes.ForEach(cell => cell.OnToggle(cell.Recipe == recipe));
        // Done before the pips are computed, so that the tabs are asked about new recipes after
        // this one has been marked as seen.
        _userManager.LocalUser.Items.ClearNewSeenItem(recipe);
        _tabs.ShowPips(category => _craftingManager.HasNewSeenItemsInlist(_recipesByTag[category]));
        UpdateAvailability();
    }

    private void PlaySequence(AssetDBRecipeComponent recipe)
    {
        if (!_craftingSequenceMap.TryGetValue(recipe.CraftingType, out var template))
        {
            ShowResult(recipe);
            return;
        }

        _holdsInput = true;
        _inputManager.DisableInputModule();
        _stage.ActiveSelf = true;
        _craftingSequenceObject = template.Instantiate();
        _rtRenderer.SetDisplayObject(_craftingSequenceObject);
        // Comes last because the sequence may finish any time after it starts, and ShowResult's
        // handler then expects the object and the stage to be in place.
        _craftingSequenceObject.Require<CraftingSequence>().Initialize(recipe, () => ShowResult(recipe));
    }

    private void ShowResult(AssetDBRecipeComponent recipe)
    {
        // The sequence object and the stage stay until the done window closes. On the path without
        // a sequence the object is null and the cleanup does nothing to it.
        _uiManager.OpenWindow<CraftingDoneWindow>(_craftingDoneWindow, window => window.Setup(recipe)).OnWindowClosed += _ =>
        {
            _craftingSequenceObject?.Destroy();
            _craftingSequenceObject = null;
            _stage.ActiveSelf = false;
            UpdateAvailability();
        };
        // Input returns as soon as the done window is open, not when it closes, because the player
        // needs it to close that window.
        ReleaseInput();
    }

    private void ReleaseInput()
    {
        if (_holdsInput)
        {
            _holdsInput = false;
            _inputManager.EnableInputModule();
        }
    }
}
