/*
 * Stores the speakers on the blackboard board of the flow state, where later lines look them up,
 * so it has to run before them.
 */
namespace Bramblemane.Game;

/// <summary>Names the speakers of all lines that this runner says from now on.</summary>
public sealed class Dialogue2SetupNode : FlowRunnerNode
{
    public Input<LocalizationKey> Header;
    public Input<ActorProfile> RightActor;
    public Input<LocalizationKey> LeftActorHeader;
    public Input<ActorProfile> LeftActor;
    public RunnerOutput OnRun;

    [RunnerInput]
    public void Run()
    {
        var board = GetFlowState().GetBlackboard<DialogueBlackboardBoard>();
        // An input that reads null overwrites too; RightHeaderText then falls back to the actor's
        // FirstName.
        board.RightActorHeader = Header.Read();
        board.RightActor = RightActor.Read();
        board.LeftActorHeader = LeftActorHeader.Read();
        board.LeftActor = LeftActor.Read();
        ExecutePort(OnRun);
    }
}
