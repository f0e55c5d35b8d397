namespace Bramblemane.Game;

/// <summary>
/// What the player can do for a quest with somebody: an open task, or else a quest that is offered. So the graph of a
/// person's talk needs to name no quest.
/// </summary>
public sealed class QuestBusinessNode : FlowRunnerNode
{
    private readonly Injected<QuestTaskManager> _tasks = new();
    private readonly Injected<Quest2Manager> _quest2Manager = new();
    private readonly Injected<DialogueManager> _dialogueManager = new();

    [Required]
    public Input<ActorProfile> Actor;

    [Output]
    public Quest2Asset? Quest => _tasks.Required.FindTask(Person)?.Quest ?? _tasks.Required.FindOffer(Person);

    private ActorProfile Person => Actor.Read() ?? throw NodeError("Actor is not specified.");

    [RunnerInput]
    public void Run()
    {
        if (_tasks.Required.FindTask(Person) is { } task)
        {
            task.TurnTo(number: 0);
        }
        else if (_tasks.Required.FindOffer(Person) is { } quest)
        {
            _dialogueManager.Required.Say(Person, [.. quest.Offer.Select(line => line.Text)], () => Start(quest));
        }
    }

    private void Start(Quest2Asset quest)
    {
        if (quest.Hidden || quest.HideQuestStartedDisplay)
        {
            User.Quests2.StartQuest(quest);
        }
        else
        {
            _quest2Manager.Required.RequestStartQuest(quest, () => User.Quests2.StartQuest(quest), onMaybeLater: null);
        }
    }
}
