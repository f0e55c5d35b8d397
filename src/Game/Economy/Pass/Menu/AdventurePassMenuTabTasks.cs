/*
 * Hands each of the three collections its quest type and the matching task list from the
 * engagement manager, once, at start. The lists are not read again here; later changes to a task
 * show through its own element, which rereads the task every step.
 */
namespace Bramblemane.Game;

/// <summary>The season's tasks by how long they last.</summary>
[OnRectangle]
public sealed class AdventurePassMenuTabTasks : Component
{
    [Authored]
    [Required]
    private AdventurePassTaskCollection _daily = null!;

    [Authored]
    [Required]
    private AdventurePassTaskCollection _weekly = null!;

    [Authored]
    [Required]
    private AdventurePassTaskCollection _timed = null!;

    [Inject]
    private AdventurePassEngagementManager _adventurePassEngagementManager = null!;

    protected override void OnStart()
    {
        _daily.Initialize(QuestType.EngagementDaily, _adventurePassEngagementManager.DailyTasks);
        _weekly.Initialize(QuestType.EngagementWeekly, _adventurePassEngagementManager.WeeklyTasks);
        _timed.Initialize(QuestType.EngagementTimed, _adventurePassEngagementManager.TimedTasks);
    }
}
