namespace Bramblemane.Game;

/// <summary>Shows how far a community quest has come: a bar with a marker for each reward. Each happening brings a layout of its own.</summary>
public abstract class CommunityQuestWindowBase : Window
{
    private readonly List<CommunityQuestItem> _markers = [];

    [Authored]
    [Required]
    private Label _header = null!;

    [Authored]
    [Required]
    private Label _bodyText = null!;

    [Authored]
    [Required]
    private Label _pointText = null!;

    [Authored]
    [Required]
    private Label _maxPointText = null!;

    [Authored]
    [Required]
    private Image _pointItemImage = null!;

    [Authored]
    [Required]
    private ProgressBar _bar = null!;

    /// <summary>As wide as the bar; the markers stand evenly along it.</summary>
    [Authored]
    [Required]
    private RectTransform _rewardsPanel = null!;

    [Authored]
    [Required]
    private Template _questRewardpinTemplate = null!;

    [Authored]
    [Required]
    private Label _timerText = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    public string TimeLeft
    {
        set => _timerText.Text = value;
    }

    protected IReadOnlyList<CommunityQuestItem> Markers => _markers;

    public override void Initialize() => CanCloseWithBackButton = true;

    public virtual void Setup(CommunityQuest quest, string timeLeft)
    {
        TimeLeft = timeLeft;
        _header.Text = quest.QuestName;
        _bodyText.ShowText(string.Join('\n', quest.BodyTexts.Where(text => text.Length > 0)));
        _pointText.Text = string.Create(_localizationManager.Culture, $"{GetShownPoints(quest):N0} /");
        _maxPointText.Text = quest.MaximumPoints.ToString("N0", _localizationManager.Culture);
        _pointItemImage.ShowPictureOf(quest.CommunityQuestPointAsset);
        foreach (var (index, reward) in quest.CommunityQuestRewards.Index())
        {
            var pin = (RectTransform)_questRewardpinTemplate.Instantiate(_rewardsPanel).Transform;
            pin.AnchorMin = pin.AnchorMax = pin.AnchorMin with { X = PlaceOf(index, quest) };
            _markers.Add(pin.SceneObject.Require<CommunityQuestItem>());
            _markers[^1].Setup(reward, unlocked: index < quest.AmountOfUnlockedRewards);
        }

        _bar.Value = GetFill(quest);
    }

    /// <summary>For a quest with an event token; a layout without a place for tokens leaves them out.</summary>
    public virtual void Setup(CommunityQuest quest, string timeLeft, int collectedTokens) => Setup(quest, timeLeft);

    protected static void ReportOpened() => AnalyticsHelper.Event(AnalyticsConstants.Events.CommunityQuest.WindowOpen);

    protected virtual int GetShownPoints(CommunityQuest quest) => Math.Min(quest.CurrentPoints, quest.MaximumPoints);

    /// <summary>From the marker of the last reward that the points have reached, part of the way to the next.</summary>
    protected virtual float GetFill(CommunityQuest quest)
    {
        var rewards = quest.CommunityQuestRewards;
        if (quest.CurrentPoints >= quest.MaximumPoints)
        {
            return 1;
        }

        var from = Math.Clamp(quest.AmountOfUnlockedRewards - 1, 0, rewards.Length - 1);
        var to = Math.Min(from + 1, rewards.Length - 1);
        var gap = rewards[to].UnlockAtCollectedAmount - rewards[from].UnlockAtCollectedAmount;
        var share = gap == 0 ? 1 : (float)(quest.CurrentPoints - rewards[from].UnlockAtCollectedAmount) / gap;
        return float.Lerp(PlaceOf(from, quest), PlaceOf(to, quest), Math.Clamp(share, 0, 1));
    }

    /// <summary>Where a reward's marker stands, from 0 at the bar's left end to 1.</summary>
    protected virtual float PlaceOf(int index, CommunityQuest quest) => (float)index / Math.Max(1, quest.CommunityQuestRewards.Length - 1);
}
