namespace Bramblemane.Game;

/// <summary>Makes a horse do something else at once.</summary>
public sealed class HorseSetStateNode : FlowRunnerNode
{
    public NodeHorseHelper.HorseType Target;
    public HorseFSM.AIStates State;

    [RunnerInput]
    public void OnRun() => (NodeHorseHelper.FindHorse(Target) ?? throw NodeError("Horse is not set with type:", Target)).FSM.ForceSetState(State);
}
