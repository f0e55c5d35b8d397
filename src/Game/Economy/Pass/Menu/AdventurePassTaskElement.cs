/*
 * Setup writes what stays the same for a task, its reward and description. Refresh rewrites the
 * counter, button and status from the task's present state, after Setup, after a click and on
 * every step, so no progress is stored here.
 */
namespace Bramblemane.Game;

/// <summary>One task of the season's board, with a button that collects its points once it is done.</summary>
[OnRectangle]
public sealed class AdventurePassTaskElement : Component
{
    [Authored]
    [Required]
    private Label _statusText = null!;

    [Authored]
    [Required]
    private Button _statusButton = null!;

    [Authored]
    [Required]
    private Label _descriptionText = null!;

    [Authored]
    [Required]
    private Label _counterText = null!;

    [Authored]
    [Required]
    private Label _rewardText = null!;

    [Inject]
    private AdventurePassEngagementManager _adventurePassEngagementManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private APTask _task = null!;

    /// <summary>
    /// Must run before the first step, because Refresh reads _task. The quest needs at least one
    /// task, and only the first is shown.
    /// </summary>
    public void Setup(APTask task)
    {
        _task = task;
        _rewardText.Text = $"{task.PointsReward}";
        _descriptionText.Text = task.Quest.Tasks[0].Description;
        Refresh();
    }

    public void OnClick()
    {
        _adventurePassEngagementManager.Collect(_task);
        // Shows the result of the click at once instead of on the next step.
        Refresh();
    }

    /// <summary>A day may turn while the board is open.</summary>
    protected override void OnStep() => Refresh();

    private void Refresh()
    {
        // Only a counter task has numbers to show, such as "3 / 5"; for another kind the text is
        // cleared.
        _counterText.Text = _task.Quest.Tasks[0] is Quest2CounterTaskAsset counter ? $"{counter.Value} / {counter.Target}" : "";
        _statusButton.SceneObject.ActiveSelf = _task.State == APTaskState.Collect;
        // In the Collect state the text is empty and the button is shown instead.
        _statusText.Text = _task.State switch
        {
            APTaskState.InProgress => _localizationManager.Get(LocalizationEnum.PASS_IN_PROGRESS),
            APTaskState.Completed => _localizationManager.Get(LocalizationEnum.PASS_COMPLETED),
            _ => "",
        };
    }
}
