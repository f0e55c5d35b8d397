namespace Bramblemane.Game;

/// <summary>Runs the graph that says what happens when the player turns to its object.</summary>
public sealed class NPCAgentFlowGraph : FlowGraphRunnerBehaviour
{
    [Required]
    public FlowGraphNPCAgent? Graph;

    private FlowGraphNPCAgentNode? _node;

    public bool CanNavigateTo => _node?.GetAgentCanNavigateTo(this) == true;

    public bool CanActivate => _node?.GetAgentCanActivate(this) == true;

    public void Activate() => _node?.AgentActivate(this);

    protected override void OnStart()
    {
        _node = Graph?.FindNode<FlowGraphNPCAgentNode>();
        Init(Graph);
    }
}
