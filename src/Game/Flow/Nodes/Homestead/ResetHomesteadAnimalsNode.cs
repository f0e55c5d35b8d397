namespace Bramblemane.Game;

/// <summary>Sends the horses of the homestead back to their places.</summary>
public sealed class ResetHomesteadAnimalsNode : FlowRunnerNode
{
    private readonly Injected<StorageParametersManager> _storageParametersManager = new();

    /// <summary>Whether they are to be seen there.</summary>
    public Input<StorageParameterBool> Parameter;

    public RunnerOutput OnFinished;

    [RunnerInput]
    public void Run()
    {
        var parameter = Parameter.Read() ?? throw NodeError("Storage parameter not defined, can't reset animals in Homestead");
        EventManager<Homestead.ResetHomesteadAnimals>.Invoke(new(_storageParametersManager.Required.GetValueOrDefault(parameter)));
        ExecutePort(OnFinished);
    }
}
