namespace Bramblemane.Game;

/// <summary>One thing to do for a quest.</summary>
public abstract class Quest2BaseTaskAsset : IdentifiedAsset
{
    /// <summary>Raise it when the tasks of a published quest change: running quests are brought up to date.</summary>
    public int Version;

    public QuestArea? Area;

    public QuestObjective? QuestObjective;

    public Skill? IconHorseSkill;

    public BaseScreenshotterAsset? IconScreenshotter;

    public AssetDBEntryAsset? TaskItem;

    /// <summary>How many times it is done, or how many of its item are brought.</summary>
    public int Amount;

    /// <summary>Without one, a graph of the quest or of the world has to finish the task.</summary>
    public FlowGraphTask? DoneBy;

    /// <summary>What is said when it is done.</summary>
    public LocalizationKey[] Lines = [];

    /// <summary>With <see cref="DoneBy"/>, it shows by itself when all tasks before it are finished.</summary>
    public bool StartHidden;

    public bool StartDisabled;

    public bool ClearOnReset;

    public ActorProfile? Actor;

    [Required, Authored]
    private LocalizationKey? _description;

    /// <summary>"{taskItem}" stands for the name of the item it is about.</summary>
    public string Description
    {
        get
        {
            var text = _description?.Text ?? "";
            return TaskItem is null ? text : text.Replace("{taskItem}", TaskItem.HumanName, StringComparison.Ordinal);
        }
    }

    /// <summary>A task has no name, so content and tests know it by the key of its description.</summary>
    public LocalizationEnum? DescriptionKey => _description?.Key;

    public int ItemCount => Math.Max(1, Amount);

    /// <summary>Whether the actor itself is the thing to act on.</summary>
    public virtual bool ActorIsQuestObjective => false;

    public abstract void Reset();
}

/// <summary>A task that flow graphs finish.</summary>
public sealed class Quest2TaskAsset : Quest2BaseTaskAsset
{
    public override bool ActorIsQuestObjective => true;

    public override void Reset()
    {
    }
}

/// <summary>A task that is done by talking to somebody.</summary>
public sealed class Quest2NPCTaskAsset : Quest2BaseTaskAsset
{
    public override void Reset()
    {
    }
}
