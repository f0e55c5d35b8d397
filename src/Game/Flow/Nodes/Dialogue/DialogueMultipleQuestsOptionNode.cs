namespace Bramblemane.Game;

/// <summary>One quest of a <see cref="DialogueMultipleQuestsNode"/>, and when it is open to be chosen.</summary>
public sealed class DialogueMultipleQuestsOptionNode : FlowRunnerNode
{
    public Input<Quest2Asset> Quest;
    public RequiredState QuestState;

    /// <summary>While it is open it is taken without asking.</summary>
    public Input<bool> Solo;

    public Input<bool> Condition = true;
    public RunnerOutput OnSelected;

    public enum RequiredState
    {
        IsActive,
        IsAvailable,
        IsAvailableOrActive,
    }

    public bool IsSolo => Solo.Read();

    public Quest2Asset GetQuest() => Quest.Read() ?? throw NodeError("Quest is null");

    public bool Evaluate()
    {
        var quest = GetQuest();
        var isInState = (QuestState != RequiredState.IsAvailable && User.Quests2.IsQuestActive(quest))
            || (QuestState != RequiredState.IsActive && User.Quests2.IsQuestAvailable(quest));
        return isInState && Condition.Read();
    }

    public void Select(FlowNeedle needle) => ContinuePort(needle, OnSelected);
}
