namespace Bramblemane.Game;

/// <summary>Runs one way now and in every step until a condition holds, then the other way once.</summary>
public sealed class UntilNode : FlowRunnerNode
{
    public Input<bool> Condition;
    public RunnerOutput IfTrue;
    public RunnerOutput IfFalse;

    [RunnerInput]
    public void OnRun()
    {
        if (Condition.Read())
        {
            ExecutePort(IfTrue);
        }
        else
        {
            GetFlowState().StartRoutine(CoRepeat(GetFlowNeedle()));
        }
    }

    private IEnumerator<Wait?> CoRepeat(FlowNeedle needle)
    {
        do
        {
            ContinuePort(needle, IfFalse);
            yield return null;
        }
        while (!Read(needle, Condition));

        ContinuePort(needle, IfTrue);
    }
}
