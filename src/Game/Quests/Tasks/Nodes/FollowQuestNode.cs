namespace Bramblemane.Game;

/// <summary>Has the tracker follow a quest at once, for one that the player has just asked for.</summary>
public sealed class FollowQuestNode : FlowRunnerNode
{
    [Required]
    public Input<Quest2Asset> Quest;

    [RunnerInput]
    public void Run() => User.Quests2.SetCurrentQuest(Quest.Read() ?? throw NodeError("Quest is not specified."));
}
