namespace Bramblemane.Game;

/// <summary>Begins when the player turns to the agent that runs the graph, and says whether that is possible at all.</summary>
public sealed class FlowGraphNPCAgentNode : FlowEntryNode
{
    public Input<bool> CanNavigateTo = true;
    public Input<bool> CanActivate = true;
    public RunnerOutput OnActivate;

    [RunnerInput]
    public void Activate() => ExecutePort(OnActivate);

    public void AgentActivate(IFlowState state) => Begin(state, OnActivate);

    public bool GetAgentCanNavigateTo(IFlowState state) => Ask(state, CanNavigateTo);

    /// <summary>Asked in every step while the agent is near.</summary>
    public bool GetAgentCanActivate(IFlowState state) => Ask(state, CanActivate);

    private bool Ask(IFlowState state, Input<bool> question)
    {
        try
        {
            return question.IsConnected ? Read(state.NewNeedle(), question) : question.Read();
        }
        catch (Exception exception) when (FlowThread.Report(exception, this))
        {
            return false;
        }
    }
}
