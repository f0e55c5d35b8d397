namespace Bramblemane.Game;

/// <summary>Tests what a horse is doing; whatever is left out does not matter.</summary>
public sealed class IsHorseStateNode : FlowBaseNode
{
    public NodeHorseHelper.HorseType Target;
    public HorseFSM.AIStates CurrentState;
    public HorseFSM.AIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyNumber;

    public int CounterAlerted = AnyNumber;

    [Output]
    public bool IsState =>
        NodeHorseHelper.FindHorse(Target) is { } horse
        && (CurrentState == HorseFSM.AIStates.None || CurrentState == horse.FSM.CurrentState)
        && (PreviousState == HorseFSM.AIStates.None || PreviousState == horse.FSM.PreviousState)
        && Fits(CounterInterested, horse.Wild.CounterInterested)
        && Fits(CounterAlerted, horse.Wild.CounterAlerted);
}
