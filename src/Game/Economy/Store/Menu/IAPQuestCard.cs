/*
 * Shows one quest for sale and opens its windows for buying and for information. Setup comes
 * first, since the prices, the bought mark and the buy window read the quest that it keeps.
 * Whether the quest is bought is not stored here but asked of the IAPManager, and SetupCost runs
 * again when the buy window closes, so that a purchase made there shows on the card.
 */
namespace Bramblemane.Game;

/// <summary>The card of a quest that is for sale: the horse at its end, what else it brings, and its two prices.</summary>
[OnRectangle]
public sealed class IAPQuestCard : Component
{
    [Authored]
    [Required]
    private WindowHandle _infoWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<IAPBuyWindowQuest>]
    private WindowHandle _buyWindowHandle = null!;

    [Authored]
    [Required]
    private Image _primaryRewardImage = null!;

    [Authored]
    [Required]
    private Template _rewardTemplate = null!;

    [Authored]
    [Required]
    private Transform _rewardsParent = null!;

    [Authored]
    [Required]
    private Label _title = null!;

    /// <summary>Each price stands below the object that is hidden without it.</summary>
    [Authored]
    [Required]
    private Label _hardCurrency = null!;

    [Authored]
    [Required]
    private Label _realMoney = null!;

    [Authored]
    [Required]
    private SceneObject _boughtIcon = null!;

    [Authored]
    [Required]
    private SceneObject _notSelectedPanel = null!;

    [Authored]
    private float _selectedScale = 1.05f;

    [Authored]
    private float _scaleTweenTime = 0.2f;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    private IAPQuest _quest = null!;

    public bool IsQuestBought => _iapManager.IsQuestBought(_quest);

    /// <summary>
    /// Meant for one call on a card: rewards are added below their parent, and those of an earlier
    /// call are not removed.
    /// </summary>
    public void Setup(IAPQuest quest)
    {
        _quest = quest;
        _title.Text = quest.DisplayName;
        SetupPrimaryReward();
        foreach (var reward in quest.Rewards)
        {
            _rewardTemplate.Instantiate(_rewardsParent).Require<UIItemController>().Setup(reward);
        }

        SetupCost();
    }

    public void SetAsSelected(bool selected)
    {
        // A tween still running from the last change would pull the scale towards its old target,
        // so it is stopped before the new one starts.
        Tweens.StopAll(SceneObject);
        Transform.TweenScale(selected ? _selectedScale : 1, _scaleTweenTime).Unscaled();
        _notSelectedPanel.ActiveSelf = !selected;
    }

    public void OpenBuyWindow() =>
        _uiManager.OpenWindow<IAPBuyWindowQuest>(_buyWindowHandle, window => window.Setup(_quest)).OnWindowClosed += _ => SetupCost();

    public void OpenInfoWindow() => _uiManager.OpenWindow(_infoWindowHandle);

    private void SetupPrimaryReward()
    {
        // Hidden first, because a quest without a close-up or a horse never reaches the loading
        // below and would keep the template's picture.
        _primaryRewardImage.Enabled = false;
        if (_quest is { RewardBreedCloseupScreenshot: HorseScreenshotterAsset closeUp, HorseData: { } horse })
        {
            _primaryRewardImage.LoadIcon(_objectScreenshotterManager.GetCreateCachedBy(closeUp, horse), size: 512);
        }
    }

    /// <summary>
    /// A bought quest shows neither price. Otherwise each stands by itself: with a Price of 499 and
    /// 0 gems, only the one in real money appears.
    /// </summary>
    private void SetupCost()
    {
        _boughtIcon.ActiveSelf = IsQuestBought;
        _realMoney.Text = _iapManager.GetLocalizedPrice(_quest);
        _realMoney.Transform.Parent!.SceneObject.ActiveSelf = !IsQuestBought && _quest.Price > 0;
        _hardCurrency.Text = $"{_quest.PriceHardCurrency}";
        _hardCurrency.Transform.Parent!.SceneObject.ActiveSelf = !IsQuestBought && _quest.PriceHardCurrency > 0;
    }
}
