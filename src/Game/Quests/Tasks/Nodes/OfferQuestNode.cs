namespace Bramblemane.Game;

/// <summary>Offers a quest if its time has come; see <see cref="Quest2Manager.TryOffer"/>.</summary>
public sealed class OfferQuestNode : FlowRunnerNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();

    [Required]
    public Input<Quest2Asset> Quest;

    [RunnerInput]
    public void Run() => _quest2Manager.Required.TryOffer(Quest.Read() ?? throw NodeError("Quest is not specified."));
}
