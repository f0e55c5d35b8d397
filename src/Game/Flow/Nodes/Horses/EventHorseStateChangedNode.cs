namespace Bramblemane.Game;

/// <summary>A horse does something else from now on.</summary>
public sealed class EventHorseStateChangedNode : FlowBaseEventManagerNode<Horse.ChangeStateEvent>
{
    public const int AnyCount = -1;

    public NodeHorseHelper.HorseType Target;

    public SpeciesType SpeciesType;

    public HorseFSM.AIStates CurrentState;

    public HorseFSM.AIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyCount;

    public int CounterAlerted = AnyCount;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.ChangeStateEvent ev)
    {
        if (NodeHorseHelper.FindHorse(Target, ev.Horse) == ev.Horse
            && (CurrentState == HorseFSM.AIStates.None || CurrentState == ev.State)
            && (PreviousState == HorseFSM.AIStates.None || PreviousState == ev.FromState)
            && (CounterInterested == AnyCount || CounterInterested == ev.Horse.Wild.CounterInterested)
            && (CounterAlerted == AnyCount || CounterAlerted == ev.Horse.Wild.CounterAlerted)
            && (SpeciesType == SpeciesType.Undefined || SpeciesType == ev.Horse.Species.SpeciesType))
        {
            ExecutePort(OnEvent);
        }
    }
}
