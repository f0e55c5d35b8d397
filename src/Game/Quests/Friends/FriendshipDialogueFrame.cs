/*
 * Presents one friend's wish and lets the player grant it, or in its place shows the recipe that a
 * new level brought. Setup must run first: it keeps the actor that GiveResources acts on and
 * builds the wish from the player's stored data. GiveResources leaves the granting to
 * NPCFriendsManager, then either switches to the recipe or runs Setup again. Claim only closes the
 * dialogue.
 */
namespace Bramblemane.Game;

/// <summary>The page of the dialogue window on which a friend's wish is shown and granted.</summary>
[OnRectangle]
public sealed class FriendshipDialogueFrame : Component
{
    [Authored]
    [Required]
    private Button _claimButton = null!;

    [Authored]
    [Required]
    private Image _claimButtonIcon = null!;

    [Authored]
    [Required]
    private Sprite _canClaimIcon = null!;

    [Authored]
    [Required]
    private Sprite _cantClaimIcon = null!;

    [Authored]
    [Required]
    private Label _wishTitle = null!;

    [Authored]
    [Required]
    private Label _friendsWords = null!;

    [Authored]
    [Required]
    private LocalizationKey _todayKey = null!;

    [Authored]
    [Required]
    private LocalizationKey _tomorrowKey = null!;

    /// <summary>Holds the wish and its buttons.</summary>
    [Authored]
    [Required]
    private SceneObject _wishParent = null!;

    [Authored]
    [Required]
    private Transform _questResourcesParent = null!;

    [Authored]
    [Required]
    private Template _questResourceTemplate = null!;

    /// <summary>Holds the recipe that a new level brought.</summary>
    [Authored]
    [Required]
    private SceneObject _claimParent = null!;

    [Authored]
    [Required]
    private Image _recipeRewardImage = null!;

    [Authored]
    [Required]
    private Label _recipeRewardText = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private NPCFriendsManager _npcFriendsManager = null!;

    private ActorProfile _actor = null!;

    private DialogueView DialogueView => SceneObject.RequireInParents<DialogueView>();

    /// <summary>
    /// The actor needs a FriendLevel, since SetQuestRewards throws without one.
    /// </summary>
    public void Setup(ActorProfile actor)
    {
        _actor = actor;
        ShowRecipe(null);
        _questResourcesParent.ClearChildren();
        var user = _userManager.LocalUser;
        // Draws a wish only if none is stored, so opening the page again shows the same one; it
        // must come before the rows are read.
        _npcFriendsManager.TrySetQuestResources(actor);
        _npcFriendsManager.SetQuestRewards(actor);
        // A friend at the last level may have no wish; then no rows appear, and
        // CanFinishFriendQuest keeps the button off.
        foreach (var (item, required) in user.NPCFriends.QuestRecources(actor) ?? new Dictionary<AssetDBEntryAsset, int>())
        {
            var cell = _questResourceTemplate.Instantiate(_questResourcesParent).Require<NPCFriendshipQuestResource>();
            // Capped at the need: 12 held of 5 wanted reads 5/5.
            cell.Setup(item, Math.Clamp(user.Items.NumberOfItem(item), 0, required), required);
        }

        var isGranted = _npcFriendsManager.HadGiftToday(actor);
        _wishTitle.Text = (isGranted ? _tomorrowKey : _todayKey).Text;
        _friendsWords.Text = (isGranted ? actor.FriendLevel?.Thanks : actor.FriendLevel?.Wish)?.Text ?? "";
        _claimButton.Interactable = _npcFriendsManager.CanFinishFriendQuest(actor);
        _claimButtonIcon.Sprite = _claimButton.Interactable ? _canClaimIcon : _cantClaimIcon;
    }

    public void GiveResources()
    {
        // Read before GiveRewards, which removes the noted recipe when the level rises.
        var recipe = _userManager.LocalUser.NPCFriends.GetRecipeReward(_actor);
        var hasRisen = _npcFriendsManager.GiveRewards(_actor);
        DialogueView.UpdateFriendshipIndicator(_actor);
        if (hasRisen && recipe is not null)
        {
            ShowRecipe(recipe);
            // The granted wish is gone by now, and this branch skips Setup, so the next wish is
            // drawn here for the new level.
            _npcFriendsManager.TrySetQuestResources(_actor);
        }
        else
        {
            Setup(_actor);
        }
    }

    /// <summary>The recipe came with the level, so quitting before this tap loses nothing.</summary>
    public void Claim() => DialogueView.CloseDialogue();

    private void ShowRecipe(AssetDBEntryAsset? recipe)
    {
        _wishParent.ActiveSelf = recipe is null;
        _claimParent.ActiveSelf = recipe is not null;
        if (recipe is not null)
        {
            _recipeRewardImage.ShowPictureOf(recipe);
            _recipeRewardText.Text = recipe.HumanName;
        }
    }
}
