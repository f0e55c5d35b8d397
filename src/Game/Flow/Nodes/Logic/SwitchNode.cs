namespace Bramblemane.Game;

/// <summary>Goes the way that belongs to a value. A value with a place but no way ends the chain.</summary>
public abstract class SwitchNode<T> : FlowRunnerNode
{
    public Input<T> ControlValue;
    public Input<T>[] CaseValue = [];
    public RunnerOutput[] Case = [];
    public RunnerOutput Other;

    [RunnerInput]
    public void Run()
    {
        var value = ControlValue.Read();
        var index = Array.FindIndex(CaseValue, candidate => Equals(candidate.Read(), value));
        if (index < 0)
        {
            ExecutePort(Other);
        }
        else if (index < Case.Length)
        {
            ExecutePort(Case[index]);
        }
    }
}
