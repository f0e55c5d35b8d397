namespace Bramblemane.Game;

/// <summary>Goes straight on: a common way for several others.</summary>
public sealed class DoNode : FlowRunnerNode
{
    public RunnerOutput OnRun;

    [RunnerInput]
    public void Run() => ExecutePort(OnRun);
}

/// <summary>Goes on at another node of its kind, then at its own.</summary>
public sealed class GotoNode : FlowRunnerNode
{
    public GotoNode? Target;
    public RunnerOutput OnGoto;

    [RunnerInput]
    public void Goto()
    {
        Target?.Arrive();
        Arrive();
    }

    private void Arrive() => ExecutePort(OnGoto);
}
