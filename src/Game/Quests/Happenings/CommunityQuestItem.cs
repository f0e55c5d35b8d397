/*
 * Draws a reward as picture, amount, unlock mark and either a lock or a check, and keeps the item
 * behind it for the tooltip's header and body. The quest window uses it for the markers on the
 * bar, the overlay for each reward it hands out.
 */
namespace Bramblemane.Game;

/// <summary>One reward of a community quest.</summary>
[OnRectangle]
public sealed class CommunityQuestItem : Component, ITooltipElement
{
    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private SceneObject _lockImage = null!;

    [Authored]
    [Required]
    private SceneObject _checkImage = null!;

    [Authored]
    [Required]
    private Label _amountText = null!;

    /// <summary>The points at which it unlocks.</summary>
    [Authored]
    [Required]
    private Label _markText = null!;

    /// <summary>The item that stands for coins.</summary>
    [Authored]
    [Required]
    private AssetDBEntryAsset _softCurrency = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    /// <summary>
    /// Null until Setup, and after it for a reward with neither items nor coins; header and body
    /// are then empty.
    /// </summary>
    private AssetDBEntryAsset? _item;

    [Sibling]
    public Button Button { get; private set; } = null!;

    public void Setup(CommunityQuest.CommunityQuestLevelReward reward, bool unlocked)
    {
        _item = reward.FirstItem ?? (reward.SoftCurrencyAmount > 0 ? _softCurrency : null);
        (_lockImage.ActiveSelf, _checkImage.ActiveSelf) = (!unlocked, unlocked);
        // Only the first entry's amount is shown; coins count only when there are no items.
        _amountText.Text = $"{reward.UnlockRewards.FirstOrDefault()?.Amount ?? reward.SoftCurrencyAmount}";
        _markText.Text = reward.UnlockAtCollectedAmount.ToString("N0", _localizationManager.Culture);
        _image.Sprite = reward.Sprite;
        if (reward.Sprite is null && _item is not null)
        {
            _image.ShowPictureOf(_item);
        }
    }

    public string GetHeader() => _item?.HumanName ?? "";

    public string GetBody() => _item?.HumanDescription ?? "";
}
