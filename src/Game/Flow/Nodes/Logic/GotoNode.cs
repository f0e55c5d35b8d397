namespace Bramblemane.Game;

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
