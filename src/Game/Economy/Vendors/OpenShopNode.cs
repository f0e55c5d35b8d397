namespace Bramblemane.Game;

/// <summary>Opens the shop of the object that runs the graph: the <see cref="NPCAgentVendor"/> on it or below it.</summary>
public sealed class OpenShopNode : FlowRunnerNode
{
    [RunnerInput]
    public void Open() =>
        (GetFlowNeedle().State.Owner?.GetInChildren<NPCAgentVendor>() ?? throw NodeError("Whoever runs this graph keeps no shop.")).Activate();
}
