/*
 * Runs OnEvent for a change of state when the horse is the one Target stands for and the states,
 * counters and species type fit. The tests are joined by and; a field at None or Undefined leaves
 * its test out.
 */
namespace Bramblemane.Game;

/// <summary>A horse does something else from now on.</summary>
public sealed class EventHorseStateChangedNode : FlowBaseEventManagerNode<Horse.ChangeStateEvent>
{
    public NodeHorseHelper.HorseType Target;

    public SpeciesType SpeciesType;

    public HorseFSM.AIStates CurrentState;

    public HorseFSM.AIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyNumber;

    public int CounterAlerted = AnyNumber;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.ChangeStateEvent ev)
    {
        // FindHorse is given the event's horse, and its answer must be that same horse; null drops
        // the event.
        if (NodeHorseHelper.FindHorse(Target, ev.Horse) == ev.Horse
            && (CurrentState == HorseFSM.AIStates.None || CurrentState == ev.State)
            && (PreviousState == HorseFSM.AIStates.None || PreviousState == ev.FromState)
            && Fits(CounterInterested, ev.Horse.Wild.CounterInterested)
            && Fits(CounterAlerted, ev.Horse.Wild.CounterAlerted)
            && (SpeciesType == SpeciesType.Undefined || SpeciesType == ev.Horse.Species.SpeciesType))
        {
            ExecutePort(OnEvent);
        }
    }
}
