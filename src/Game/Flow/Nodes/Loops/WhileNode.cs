namespace Bramblemane.Game;

/// <summary>Runs one way now and in every step as long as a condition holds, then the other way once.</summary>
public sealed class WhileNode : FlowRunnerNode
{
    public Input<bool> Condition;
    public RunnerOutput IfTrue;
    public RunnerOutput IfFalse;

    [RunnerInput]
    public void OnRun()
    {
        if (Condition.Read())
        {
            GetFlowState().StartRoutine(CoRepeat(GetFlowNeedle()));
        }
        else
        {
            ExecutePort(IfFalse);
        }
    }

    private IEnumerator<Wait?> CoRepeat(FlowNeedle needle)
    {
        do
        {
            ContinuePort(needle, IfTrue);
            yield return null;
        }
        while (Read(needle, Condition));

        ContinuePort(needle, IfFalse);
    }
}
