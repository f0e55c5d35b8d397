/*
 * Fills the window from a quest and reports what the player chose. Setup must come before either
 * button is used, because Choose reads the quest stored there. Both buttons end in Choose, which
 * sends the analytics event, runs the caller's callback if there is one, and closes the window.
 */
namespace Bramblemane.Game;

/// <summary>Offers a quest before it starts.</summary>
public sealed class QuestStartWindow : Window
{
    [Authored]
    [Required]
    private QuestTitle _textTopic = null!;

    [Authored]
    [Required]
    private Label _textBody = null!;

    [Authored]
    [Required]
    private Transform _rewardsParent = null!;

    [Authored]
    [Required]
    private Template _templateQuestReward = null!;

    [Authored]
    [Required]
    private SceneObject _btnMaybeLater = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    private Quest2Asset _quest = null!;
    private double _timeToClose;

    public Action? OnStartQuest { get; set; }

    public Action? OnMaybeLater { get; set; }

    public void Setup(Quest2Asset quest)
    {
        _quest = quest;
        // One flag rules both ways out: without the button, the back button can't dismiss the
        // offer either.
        CanCloseWithBackButton = _btnMaybeLater.ActiveSelf = quest.AllowMaybeLater;
        _textTopic.Show(quest);
        _textBody.Text = _dialogueManager.FilterReplaceKeys(quest.Description);
        // Fill returns false for a quest without rewards, which hides the empty row.
        _rewardsParent.SceneObject.ActiveSelf = UIQuestRewardItem.Fill(_rewardsParent, _templateQuestReward, quest);
    }

    public override void Initialize() => _timeToClose = Clock.UnscaledTime + _dialogueManager.ClickCooldown;

    public void ButtonStartQuest() => Choose(OnStartQuest, "start");

    public void ButtonMaybeLater() => Choose(OnMaybeLater, "maybe");

    private void Choose(Action? action, string choice)
    {
        // Drops taps within the cooldown after Initialize, and taps after closing, so that a
        // choice is not reported twice.
        if (HasClosed || Clock.UnscaledTime < _timeToClose)
        {
            return;
        }

        AnalyticsHelper.Event(
            AnalyticsConstants.Events.Quests.Request,
            (AnalyticsConstants.Keys.Id, _quest.Id),
            (AnalyticsConstants.Keys.Type, _quest.Type.ToString()),
            (AnalyticsConstants.Keys.Value, choice));
        action?.Invoke();
        Close();
    }
}
