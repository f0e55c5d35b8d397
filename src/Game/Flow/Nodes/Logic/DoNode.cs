namespace Bramblemane.Game;

/// <summary>Goes straight on: a common way for several others.</summary>
public sealed class DoNode : FlowRunnerNode
{
    public RunnerOutput OnRun;

    [RunnerInput]
    public void Run() => ExecutePort(OnRun);
}
