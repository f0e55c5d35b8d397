namespace Bramblemane.Game;

/// <summary>A node that other nodes run, or where a chain begins.</summary>
public abstract class FlowRunnerNode : FlowBaseNode
{
    /// <summary>Goes on now. All that follows has run, up to its first wait, when this returns.</summary>
    protected void ExecutePort(RunnerOutput port) => FlowThread.ExecutePortConnector(this, port);

    /// <summary>Begins a chain, or goes on from a callback with the needle that was executing when the node ran.</summary>
    protected void ContinuePort(FlowNeedle needle, RunnerOutput port) => FlowThread.ContinuePortConnector(needle, this, port);

    /// <summary>Goes on when <paramref name="wait"/> is over, unless the runner is gone by then.</summary>
    protected void ContinuePortAfter(Wait wait, RunnerOutput port)
    {
        var needle = GetFlowNeedle();
        needle.State.StartRoutine(CoContinue());

        IEnumerator<Wait?> CoContinue()
        {
            yield return wait;
            ContinuePort(needle, port);
        }
    }
}
