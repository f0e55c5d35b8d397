/*
 * Builds one element for each task under a common parent and keeps the countdown for their kind up
 * to date. Initialize stores the quest type, and every step chooses the clock and the wording by
 * it.
 */
namespace Bramblemane.Game;

/// <summary>The tasks of one kind, and how long it is until they are renewed. Without tasks it is not there.</summary>
[OnRectangle]
public sealed class AdventurePassTaskCollection : Component
{
    [Authored]
    [Required]
    private Label _timeLeftText = null!;

    [Authored]
    [Required]
    private Transform _elementParent = null!;

    [Authored]
    [Required]
    private Template _taskElementTemplate = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private QuestType _collectionType;

    public void Initialize(QuestType collectionType, IReadOnlyList<APTask> tasks)
    {
        _collectionType = collectionType;
        // An empty list switches off the whole object, heading and countdown included.
        SceneObject.ActiveSelf = tasks.Count > 0;
        foreach (var task in tasks)
        {
            // Elements are only added, so a second Initialize would put its tasks beside the
            // earlier ones.
            _taskElementTemplate.Instantiate(_elementParent).Require<AdventurePassTaskElement>().Setup(task);
        }
    }

    /// <summary>
    /// Daily and weekly tasks each share one clock; for other types, timed ones among them, the
    /// label stays empty.
    /// </summary>
    protected override void OnStep() => _timeLeftText.Text = _collectionType switch
    {
        QuestType.EngagementDaily => _localizationManager.Get(LocalizationEnum.PASS_HOURS_LEFT, _timeManager.TimeDaily.TimeToEndTime),
        QuestType.EngagementWeekly => _localizationManager.Get(LocalizationEnum.PASS_DAYS_LEFT, _timeManager.TimeWeekly.TimeToEndTime),
        _ => "",
    };
}
