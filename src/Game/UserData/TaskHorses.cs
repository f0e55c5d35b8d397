namespace Bramblemane.Game;

/// <summary>Which horse did which task, so that the task can show it. Horses that have gone stay in it.</summary>
public sealed class TaskHorseModel
{
    public List<TaskHorseEntry> QuestHorses = [];

    public sealed class TaskHorseEntry
    {
        public int HorseEntryId;
        public string TaskId = "";
    }
}

public class TaskHorseView(TaskHorseModel model)
{
    protected TaskHorseModel Model => model;

    public bool HasTask(Quest2BaseTaskAsset quest) => GetHorseEntryIdBy(quest) != 0;

    /// <summary>0 without a horse.</summary>
    public int GetHorseEntryIdBy(Quest2BaseTaskAsset quest) => model.QuestHorses.Find(entry => entry.TaskId == quest.Id)?.HorseEntryId ?? 0;
}

public sealed class TaskHorseController(TaskHorseModel model, DataMonitor monitor) : TaskHorseView(model)
{
    /// <summary>The first horse stays.</summary>
    public void AddTaskHorse(Quest2BaseTaskAsset quest, HorseEntry entry)
    {
        if (!HasTask(quest))
        {
            Model.QuestHorses.Add(new TaskHorseModel.TaskHorseEntry { HorseEntryId = entry.Id, TaskId = quest.Id });
            monitor.SetChanged();
        }
    }
}
