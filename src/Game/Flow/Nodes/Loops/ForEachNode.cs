namespace Bramblemane.Game;

/// <summary>Goes one way for every element of a list, then the other way. An element that waits does not hold up the next.</summary>
public sealed class ForEachNode : FlowRunnerNode
{
    public Input<DataAsset[]> Values = Array.Empty<DataAsset>();
    public RunnerOutput OnIteration;
    public RunnerOutput OnComplete;

    /// <summary>The element of the innermost list that the running chain came from.</summary>
    [Output]
    public DataAsset Value =>
        GetFlowNeedle().IsNeedle<FlowDataNeedle<DataAsset>>() is { } needle
            ? needle.Data
            : throw NodeError($"Needle was not a{typeof(FlowDataNeedle<DataAsset>)}needle.");

    [RunnerInput]
    public void Run()
    {
        var needle = GetFlowNeedle();
        foreach (var value in Values.Read() ?? [])
        {
            ContinuePort(new FlowDataNeedle<DataAsset>(needle, value), OnIteration);
        }

        ExecutePort(OnComplete);
    }
}
