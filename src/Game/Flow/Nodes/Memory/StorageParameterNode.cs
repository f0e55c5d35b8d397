namespace Bramblemane.Game;

/// <summary>What all nodes share that read or write a variable of the game.</summary>
public abstract class StorageParameterNode<T> : FlowRunnerNode
    where T : StorageParameter
{
    private readonly Injected<StorageParametersManager> _storageParametersManager = new();

    [Required]
    public Input<T> Parameter;

    protected StorageParametersManager Storage =>
        _storageParametersManager.Get ?? throw NodeError("There is no StorageParametersManager.");

    protected T GetParameter() => Parameter.Read() ?? throw NodeError("Parameter is not set.");
}
