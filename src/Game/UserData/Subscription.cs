/*
 * Tracks adventure pass tasks in two parallel lists, where one index links a quest id to its
 * state. The view passes both lists to ParallelLists.Match on construction, before any lookup
 * pairs them by index. The controller writes through SubscriptionTasks, whose bool results decide
 * whether the DataMonitor is told of a change.
 */
namespace Bramblemane.Game;

/// <summary>How far the player is with the tasks of the adventure pass.</summary>
public sealed class SubscriptionModel
{
    public SubscriptionTasks APTasks = new();
}

public enum APTaskState
{
    InProgress,

    /// <summary>Done, and its reward waits to be taken.</summary>
    Collect,
    Completed,
}

public abstract class SubscriptionValue;

/// <summary>Tasks by quest id; the lists belong together entry by entry.</summary>
public sealed class SubscriptionTasks : SubscriptionValue
{
    public List<string> QuestIds = [];
    public List<APTaskState> TaskStates = [];

    /// <summary>False when the task is in that state already.</summary>
    public bool Add(string questId, APTaskState newState)
    {
        var index = QuestIds.IndexOf(questId);
        if (index < 0)
        {
            QuestIds.Add(questId);
            TaskStates.Add(newState);
            return true;
        }

        // Compared before the overwrite, since afterwards the two would always be equal. Storing
        // Collect over InProgress gives true, storing Collect again gives false.
        var isNew = TaskStates[index] != newState;
        TaskStates[index] = newState;
        return isNew;
    }

    public bool Remove(string questId)
    {
        var index = QuestIds.LastIndexOf(questId);
        if (index < 0)
        {
            return false;
        }

        // Both lists must lose the same index. With ids a, b, c, dropping b from the ids alone
        // would pair c with b's state.
        QuestIds.RemoveAt(index);
        TaskStates.RemoveAt(index);
        return true;
    }
}

public class SubscriptionView
{
    protected SubscriptionView(SubscriptionModel model)
    {
        Model = model;
        WasRepaired = ParallelLists.Match(model.APTasks.QuestIds, model.APTasks.TaskStates);
        if (WasRepaired)
        {
            Log.W("Engagement Task data issue, keys and values not same length!");
        }
    }

    protected SubscriptionModel Model { get; }

    protected bool WasRepaired { get; }

    /// <summary>
    /// Builds a new list on each call, so later state changes don't show in one already handed out.
    /// </summary>
    public IReadOnlyList<string> GetReadyToCollectTasks() =>
        [.. Model.APTasks.QuestIds.Where((_, index) => Model.APTasks.TaskStates[index] == APTaskState.Collect)];

    /// <summary>
    /// An unknown id also yields InProgress, so only the return value tells it from a stored task.
    /// </summary>
    public bool TryGetAPTaskState(string questId, out APTaskState state)
    {
        var index = Model.APTasks.QuestIds.IndexOf(questId);
        state = index < 0 ? APTaskState.InProgress : Model.APTasks.TaskStates[index];
        return index >= 0;
    }
}

public sealed class SubscriptionController : SubscriptionView
{
    private const string InvalidId = "Trying to set Adventure Pass Engagement Task State with an invalid quest id.";

    private readonly DataMonitor _monitor;

    public SubscriptionController(SubscriptionModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        // The base constructor has no monitor, so its repair is reported here.
        if (WasRepaired)
        {
            monitor.SetChanged();
        }
    }

    public void SetAPTaskState(string questId, APTaskState newState)
    {
        if (questId.Length == 0)
        {
            Log.E(InvalidId);
        }
        else if (Model.APTasks.Add(questId, newState))
        {
            _monitor.SetChanged();
        }
    }

    /// <summary>
    /// Drops the entry rather than storing InProgress; an unknown id changes nothing and isn't
    /// reported.
    /// </summary>
    public void ResetAPTask(string questId)
    {
        if (questId.Length == 0)
        {
            Log.E(InvalidId);
        }
        else if (Model.APTasks.Remove(questId))
        {
            _monitor.SetChanged();
        }
    }
}
