namespace Bramblemane.Game;

/// <summary>A node that other nodes run, or where a chain begins.</summary>
public abstract class FlowRunnerNode : FlowBaseNode
{
    private readonly Injected<InputManager> _inputManager = new();

    /// <summary>Goes on now. All that follows has run, up to its first wait, when this returns.</summary>
    protected void ExecutePort(RunnerOutput port) => FlowThread.ExecutePortConnector(this, port);

    /// <summary>Begins a chain, or goes on from a callback with the needle that was executing when the node ran.</summary>
    protected void ContinuePort(FlowNeedle needle, RunnerOutput port) => FlowThread.ContinuePortConnector(needle, this, port);

    /// <summary>A callback that goes on at <paramref name="port"/> with the needle that is executing now.</summary>
    protected Action Continuation(RunnerOutput port)
    {
        var needle = GetFlowNeedle();
        return () => ContinuePort(needle, port);
    }

    /// <summary>Switches the player's input off until the answer is disposed of, a graph switches it on, or the runner ends.</summary>
    protected FlowHold HoldInput(object? reason = null)
    {
        var input = _inputManager.Required;
        input.DisableInputModule();
        return FlowHold.Take(GetFlowState(), FlowHold.Kind.Input, () => input.OrNone()?.EnableInputModule(), reason);
    }

    /// <summary>Goes on when <paramref name="wait"/> is over, unless the runner is gone by then. Input comes back either way.</summary>
    protected void ContinuePortAfter(Wait wait, RunnerOutput port, bool withoutInput = false)
    {
        var needle = GetFlowNeedle();
        needle.State.StartRoutine(CoContinue());

        IEnumerator<Wait?> CoContinue()
        {
            using (withoutInput ? HoldInput() : null)
            {
                yield return wait;
            }

            ContinuePort(needle, port);
        }
    }
}
