/*
 * Gives the owner of a volume one method for each of four moments, enter and exit of a trigger or
 * a collision; each begins a chain at its own port with the state handed in.
 */
namespace Bramblemane.Game;

/// <summary>Begins when something enters or leaves the volume that runs the graph.</summary>
public sealed class FlowGraphTriggerNode : FlowEntryNode
{
    public RunnerOutput OnTriggerEnter;
    public RunnerOutput OnTriggerExit;
    public RunnerOutput OnCollisionEnter;
    public RunnerOutput OnCollisionExit;

    public void ExecuteOnTriggerEnter(IFlowState state) => Begin(state, OnTriggerEnter);

    public void ExecuteOnTriggerExit(IFlowState state) => Begin(state, OnTriggerExit);

    public void ExecuteOnCollisionEnter(IFlowState state) => Begin(state, OnCollisionEnter);

    public void ExecuteOnCollisionExit(IFlowState state) => Begin(state, OnCollisionExit);
}
