/*
 * Serves as the flow state for a single question: Ask makes a runner, takes a needle from it and
 * passes both on to the query. Whatever would need a runner that lives on throws, and Ask turns
 * that into false once the exception is reported.
 */
namespace Bramblemane.Game;

/// <summary>Asks conditional graphs for those who have no runner. Nothing it runs can wait or remember.</summary>
public sealed class FlowGraphManualRunner(SceneObject owner, FlowOverrides overrides) : IFlowState
{
    public SceneObject? Owner { get; } = owner;

    public FlowOverrides Overrides { get; } = overrides;

    public bool IsDestroyed => false;

    public bool IsEnabled => true;

    /// <summary>The answer of a graph; one that fails is reported and answers false.</summary>
    public static bool Ask(FlowConditionalGraph graph, SceneObject owner, FlowOverrides overrides)
    {
        try
        {
            return ConditionalFlowGraphNode.Query(new FlowGraphManualRunner(owner, overrides).NewNeedle(), graph, overrides);
        }
        catch (Exception exception) when (FlowThread.Report(exception, graph))
        {
            return false;
        }
    }

    public FlowNeedle NewNeedle() => new(this, Overrides);

    public Routine StartRoutine(IEnumerator<Wait?> steps) => throw NotSupported("wait");

    /// <summary>
    /// The caller has already given the object away, so it is disposed before the throw; otherwise
    /// nobody would release it.
    /// </summary>
    public void Own(IDisposable belonging)
    {
        belonging.Dispose();
        throw NotSupported("hold anything");
    }

    /// <summary>
    /// Own never keeps anything, so there is nothing to let go and no reason to fail.
    /// </summary>
    public void Disown(IDisposable belonging)
    {
    }

    public T GetBlackboard<T>()
        where T : FlowBlackboard, new() => throw NotSupported("remember anything");

    public void RegisterSubNeedle(FlowSubNeedle subNeedle) => throw NotSupported("run another graph");

    public void UnregisterSubNeedle(FlowSubNeedle subNeedle) => throw NotSupported("run another graph");

    private static NotSupportedException NotSupported(string what) => new($"A condition cannot {what}.");
}
