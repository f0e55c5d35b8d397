namespace Bramblemane.Game;

/// <summary>Goes all ways, one after the other. A way that waits does not hold up the next.</summary>
public sealed class RunnerSequenceNode : FlowRunnerNode
{
    public RunnerOutput[] Output = [];

    [RunnerInput]
    public void Input()
    {
        foreach (var output in Output)
        {
            ExecutePort(output);
        }
    }
}
