/*
 * Runs OnSignal only when the given signal equals its own; with Signal unset, only a null signal
 * matches.
 */
namespace Bramblemane.Game;

/// <summary>Begins when somebody signals the runner.</summary>
public sealed class EventSignalNode : FlowEntryNode
{
    public GenericSignal? Signal;
    public RunnerOutput OnSignal;

    public void Invoke(IFlowState state, GenericSignal? signal)
    {
        if (signal == Signal)
        {
            Begin(state, OnSignal);
        }
    }
}
