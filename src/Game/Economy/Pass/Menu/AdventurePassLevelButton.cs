/*
 * Shows one reward and decides what a press on it does. Initialize has to come first, because it
 * stores the reward and the callbacks that everything else reads; UpdateState then follows
 * whenever the level's state may have changed. A press either calls the collect callback or opens
 * the description window, and the button doesn't mark itself as claimed: that comes with the next
 * UpdateState. Picture and popup test the reward in the same order: chest, then first item, then
 * currency.
 */
namespace Bramblemane.Game;

/// <summary>One reward of a level. A press collects it when it can be had, and else tells what it is.</summary>
[OnRectangle]
public sealed class AdventurePassLevelButton : Component
{
    /// <summary>
    /// Has one entry more than the limits below, so that an amount above the last limit has a size
    /// too.
    /// </summary>
    private static readonly string[] Sizes = ["small", "medium", "large", "huge", "mega"];
    /// <summary>
    /// An amount has to exceed a limit to pass it: 100 is still small and 101 is medium.
    /// </summary>
    private static readonly int[] MostOfSize = [100, 1000, 2000, 5000];

    /// <summary>All but the frame.</summary>
    [Authored]
    [Required]
    private SceneObject _content = null!;

    [Authored]
    [Required]
    private Image _itemImage = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _renderer = null!;

    [Authored]
    [Required]
    private SceneObject _recipeBacking = null!;

    [Authored]
    [Required]
    private Tag _recipeTag = null!;

    [Authored]
    [Required]
    private Label _stateText = null!;

    [Authored]
    [Required]
    private Label _amountText = null!;

    [Authored]
    [Required]
    private SceneObject _lockIcon = null!;

    [Authored]
    [Required]
    private SceneObject _checkMarkIcon = null!;

    [Authored]
    [Required]
    private SceneObject _shine = null!;

    [Authored]
    [Required]
    private ScalePulser _scalePulser = null!;

    [Authored]
    [Required]
    private Sprite _collectSprite = null!;

    [Authored]
    [Required]
    private Sprite _otherSprite = null!;

    [Authored]
    [Required]
    [Opens<ItemAndDescriptionWindow>]
    private WindowHandle _itemDescriptionHandle = null!;

    [Sibling]
    private Image _ground = null!;

    [Sibling]
    private Button _button = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private AdventurePass.Bundle _reward = null!;
    private Action _onCollect = null!;
    private Action _onClickLockedPremium = null!;
    /// <summary>
    /// Which of the two flags in a level's state concerns this button, and whether premium is
    /// needed to collect.
    /// </summary>
    private bool _isFree;
    /// <summary>
    /// The level is done and the reward unclaimed. This holds for a premium reward even if the
    /// player lacks the track; CanUserCollect adds that condition.
    /// </summary>
    private bool _isWaiting;

    private bool CanUserCollect => _isWaiting && (_isFree || _adventurePassManager.HasPremium);

    private string CurrencyImagePath => $"iap/{GetCurrencyThumbnailId(_isFree, _reward.Hard > 0, CurrencyAmount)}.png";

    /// <summary>
    /// If a reward brings both currencies, the hard one alone gives the number and the picture.
    /// </summary>
    private int CurrencyAmount => _reward.Hard > 0 ? _reward.Hard : _reward.Soft;

    /// <summary>The same amount looks one size larger on the premium track.</summary>
    public static string GetCurrencyThumbnailId(bool isFree, bool isHard, int amount)
    {
        // An amount of 500 passes one limit: medium on the free track, large on the premium one. A
        // premium amount of 6000 would reach 5, so the index is held at 4.
        var size = MostOfSize.Count(most => amount > most) + (isFree ? 0 : 1);
        return $"currency_{(isHard ? "hard" : "soft")}_{Sizes[Math.Min(size, Sizes.Length - 1)]}";
    }

    /// <summary>Makes the model of a reward that is shown in three dimensions; null for any other.</summary>
    public static SceneObject? CreatePreview(AdventurePass.Bundle reward, AdventurePassManager manager)
    {
        // Only the first item is looked at. It needs a picture description and a category that the
        // manager shows in three dimensions, and a chest rules the model out.
        if (reward is not { ChestLevel: 0, Items: [{ Asset: { PictureDescription: { } description } item }, ..] } || !manager.IsRTCategory(item.Category))
        {
            return null;
        }

        // A description without a template gives null, and the callers then treat the reward as
        // one without a model.
        var preview = description.GetTemplate();
        preview?.Transform.LocalRotation = Turn.FromDegrees(description.Rotation);
        return preview;
    }

    public void Initialize(bool isFree, AdventurePass.Bundle reward, Action onCollect, Action onClickLockedPremium)
    {
        (_isFree, _reward, _onCollect, _onClickLockedPremium) = (isFree, reward, onCollect, onClickLockedPremium);
        // A level may have nothing on this track. The frame then stays, without contents, and
        // can't be pressed.
        _content.ActiveSelf = _button.Interactable = !reward.IsEmptyBundle;
        if (!reward.IsEmptyBundle)
        {
            _recipeBacking.ActiveSelf = reward.Items is [var first, ..] && first.Asset.HasTag(_recipeTag);
            SetupPicture();
        }
    }

    public void UpdateState(APLevelState state)
    {
        var isDone = state.ContainsFlag(APLevelState.Completed);
        // The state carries the flags of both tracks, so the button picks its own. An empty reward
        // never waits, even though its flag may be set.
        _isWaiting = !_reward.IsEmptyBundle && state.ContainsFlag(_isFree ? APLevelState.CollectFree : APLevelState.CollectPremium);
        // Ground, shine and pulse invite a press, so they ask whether the player can collect and
        // not just whether the reward waits.
        _ground.Sprite = CanUserCollect ? _collectSprite : _otherSprite;
        _shine.ActiveSelf = _scalePulser.Enabled = CanUserCollect;
        // A level in progress still shows the lock, since its reward can't be had before the level
        // is completed.
        _lockIcon.ActiveSelf = !isDone;
        _checkMarkIcon.ActiveSelf = isDone && !_isWaiting;
        _stateText.Text = !isDone ? "" : _localizationManager.Get(_isWaiting ? LocalizationEnum.PASS_COLLECT : LocalizationEnum.PASS_COMPLETED);
    }

    public void OnClick()
    {
        if (CanUserCollect)
        {
            _onCollect();
        }
        else
        {
            _uiManager.OpenWindow<ItemAndDescriptionWindow>(_itemDescriptionHandle, window => ShowInformationPopup(window));
        }
    }

    private void SetupPicture()
    {
        // With items the number is that of the first item; the currency amount stands in when
        // there are none.
        var count = _reward.Items is [var first, ..] ? first.Count : CurrencyAmount;
        // A single item goes without a number and three show 3. Currency shows its number even at
        // 1, and a chest shows none.
        _amountText.Text = _reward.ChestLevel == 0 && (count > 1 || _reward.Items.Length == 0) ? $"{count}" : "";
        if (_reward.ChestLevel > 0)
        {
            _itemImage.Sprite = _isFree ? _iapManager.Settings.AdventurePassChestImageFree : _iapManager.Settings.AdventurePassChestImagePremium;
        }
        else if (CreatePreview(_reward, _adventurePassManager) is { } preview)
        {
            // Nothing here switches the flat picture on again, so a button is meant to be set up
            // for one reward.
            _itemImage.Enabled = false;
            _renderer.SceneObject.ActiveSelf = true;
            _renderer.SetDisplayObject(preview);
        }
        else if (_reward.Items.Length > 0)
        {
            _itemImage.LoadIcon(_reward.Items[0].Asset);
        }
        else
        {
            _itemImage.LoadImage(CurrencyImagePath);
        }
    }

    private void ShowInformationPopup(ItemAndDescriptionWindow window)
    {
        window.Header = "";
        if (_reward.ChestLevel > 0)
        {
            window.Title = _localizationManager.Get(_isFree ? LocalizationEnum.PASS_CHEST : LocalizationEnum.PASS_PREMIUM_CHEST);
            window.Description = _localizationManager.Get(LocalizationEnum.PASS_CHEST_ABOUT);
            window.RenderScreenshotter = _iapManager.Settings.AdventurePassChestScreenshotter;
        }
        else if (_reward.Items is [{ Asset: var item }, ..])
        {
            ShowItem(window, item);
        }
        else
        {
            // Reached when there is neither chest nor item. Both amounts are passed whichever text
            // is chosen, so a text must take hard first and soft second.
            var format = _reward.Soft == 0 ? LocalizationEnum.PASS_GEMS
                : _reward.Hard == 0 ? LocalizationEnum.PASS_COINS
                : LocalizationEnum.PASS_GEMS_AND_COINS;
            window.Title = _localizationManager.Get(format, _reward.Hard, _reward.Soft);
            window.Description = _localizationManager.Get(_reward.Hard > 0 ? LocalizationEnum.PASS_GEMS_ABOUT : LocalizationEnum.PASS_COINS_ABOUT);
            window.ThumbnailUrl = CurrencyImagePath;
        }

        // A reward that can be collected doesn't open this popup, so one that waits here is a
        // premium reward whose track the player lacks.
        if (_isWaiting)
        {
            window.ShowBuyButton(_onClickLockedPremium);
        }
    }

    private void ShowItem(ItemAndDescriptionWindow window, AssetDBEntryAsset item)
    {
        (window.Title, window.Description, window.RarityByItem, window.Tag) = (item.HumanName, item.HumanDescription, item, item.Category);
        // Clothes are shown worn by the player, other items by themselves. The item must have a
        // category.
        if (item.Category!.Is(_databaseManager.Tags.GetTag(TagType.CLOTHES)))
        {
            window.RenderAssetOnPlayer = item;
        }
        else
        {
            window.RenderAsset = item;
        }
    }
}
