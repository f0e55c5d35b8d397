/*
 * Pays out everything outstanding in Setup and only then starts the display, so closing early
 * costs the player nothing. ClaimRewards fills the stack, and each OnClick, which the back button
 * also triggers, replaces the reward on screen with the next or closes the window when none is
 * left. With nothing to claim, the first call closes it at once.
 */
namespace Bramblemane.Game;

/// <summary>Grants every reward of a community quest that was unlocked since the last time, and shows them one by one, the highest first.</summary>
public sealed class CommunityQuestWindowOverlay : Window
{
    private readonly Stack<CommunityQuest.CommunityQuestLevelReward> _questRewards = [];

    [Authored]
    [Required]
    private Template _questRewardTemplate = null!;

    [Authored]
    [Required]
    private Transform _sequenceItemBackground = null!;

    [Authored]
    [Required]
    private Label _rewardNameText = null!;

    [Authored]
    [Required]
    private Label _header = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    public override void Initialize() => CanCloseWithBackButtonAction = OnClick;

    public void Setup(CommunityQuest quest)
    {
        _header.Text = quest.ClaimRewardText;
        ClaimRewards(quest);
        OnClick();
    }

    public void OnClick()
    {
        _sequenceItemBackground.ClearChildren();
        if (!_questRewards.TryPop(out var reward))
        {
            Close();
            return;
        }

        var marker = _questRewardTemplate.Instantiate(_sequenceItemBackground).Require<CommunityQuestItem>();
        marker.Setup(reward, unlocked: true);
        _rewardNameText.Text = marker.GetHeader();
    }

    private void ClaimRewards(CommunityQuest quest)
    {
        var user = _userManager.LocalUser;
        // With 5 unlocked and 2 claimed this yields the rewards at index 2, 3 and 4; pushed in
        // that order, 4 is shown first.
        foreach (var reward in quest.CommunityQuestRewards.Take(quest.AmountOfUnlockedRewards).Skip(quest.ClaimedRewards))
        {
            _questRewards.Push(reward);
            // Coins are paid only for a reward without items.
            user.Currency.AddSoft(reward.FirstItem is null ? reward.SoftCurrencyAmount : 0);
            Array.ForEach(reward.UnlockRewards, item => user.Items.AddItem(item.Item!, item.Amount));
        }

        // Max keeps the claimed count from falling when fewer rewards are unlocked than were
        // claimed.
        _storageParametersManager.SetValue(quest.ClaimedRewardsParam, Math.Max(quest.ClaimedRewards, quest.AmountOfUnlockedRewards));
    }
}
