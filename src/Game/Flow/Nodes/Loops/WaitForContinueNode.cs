/*
 * Parks each arriving chain on a waiter of its own, listed on a board that all nodes of this type
 * in one flow state share, until Continue marks this node's waiters as released.
 */
namespace Bramblemane.Game;

/// <summary>Holds all that arrive until another chain of the same runner lets them go.</summary>
public sealed class WaitForContinueNode : FlowRunnerNode
{
    [Later]
    public RunnerOutput OnContinue;

    [RunnerInput]
    public void Wait()
    {
        var waiter = new Waiter(this);
        GetFlowState().GetBlackboard<WaitBoard>().Waiters.Add(waiter);
        ContinuePortAfter(Engine.Wait.Until(() => waiter.IsReleased), OnContinue);
    }

    [RunnerInput]
    public void Continue()
    {
        var waiters = GetFlowState().GetBlackboard<WaitBoard>().Waiters;
        foreach (var waiter in waiters.Where(waiter => waiter.Node == this))
        {
            waiter.IsReleased = true;
        }

        // The waiting chain still holds its waiter through the lambda, so taking it off the list
        // does not lose the release.
        waiters.RemoveAll(waiter => waiter.IsReleased);
    }

    public sealed class WaitBoard : FlowBlackboard
    {
        public List<Waiter> Waiters { get; } = [];
    }

    public sealed class Waiter(WaitForContinueNode node)
    {
        public WaitForContinueNode Node { get; } = node;

        public bool IsReleased { get; set; }
    }
}
