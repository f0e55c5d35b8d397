namespace Bramblemane.Game;

/// <summary>Goes the way that belongs to a number. A number with a place but no way ends the chain.</summary>
public sealed class IntSwitchNode : FlowRunnerNode
{
    public Input<int> ControlValue;
    public Input<int>[] CaseValue = [];
    public RunnerOutput[] Case = [];
    public RunnerOutput Other;

    [RunnerInput]
    public void Run()
    {
        var value = ControlValue.Read();
        var index = Array.FindIndex(CaseValue, candidate => candidate.Read() == value);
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
