/*
 * Stores the answer on the ConditionalFlowNeedle of the running chain, where Query reads it after
 * Enter returns; without such a needle it throws.
 */
namespace Bramblemane.Game;

/// <summary>Answers the question that was asked.</summary>
public sealed class ConditionalGraphExitNode : FlowRunnerNode
{
    [RunnerInput]
    public void True() => Answer(true);

    [RunnerInput]
    public void False() => Answer(false);

    private void Answer(bool answer)
    {
        var needle = GetFlowNeedle().IsNeedle<ConditionalFlowGraphNode.ConditionalFlowNeedle>();
        (needle ?? throw NodeError("Needle was not a Conditional Needle.")).Use(answer);
    }
}
