namespace Bramblemane.Game;

/// <summary>Goes the way that belongs to an asset. An asset with a place but no way ends the chain.</summary>
public sealed class AssetSwitchNode : FlowRunnerNode
{
    public Input<DataAsset> ControlValue;
    public Input<DataAsset>[] CaseValue = [];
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
