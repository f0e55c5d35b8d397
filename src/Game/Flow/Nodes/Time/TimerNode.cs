namespace Bramblemane.Game;

/// <summary>Starts a stored timer and goes on each time one of its durations has passed, the shortest first.</summary>
public sealed class TimerNode : StorageParameterNode<StorageParameterTimer>
{
    [Later]
    public TimerDurationNode[] OnTimer = [];

    [Output]
    public StorageParameterTimer? TimerParameter => Parameter.Read();

    [RunnerInput]
    public void Start()
    {
        var parameter = GetParameter();
        Storage.TryGetValue(parameter, out var timer);
        timer.Start();
        Storage.SetValue(parameter, timer);
        var waiting = OnTimer.Select(node => (Node: node, Duration: node.Duration.Read())).OrderBy(entry => entry.Duration);
        GetFlowState().StartRoutine(CoWait(GetFlowNeedle(), timer, new Queue<(TimerDurationNode, float)>(waiting)));
    }

    /// <summary>One duration a step. Pausing or stopping the stored timer acts on this wait at once.</summary>
    private static IEnumerator<Wait?> CoWait(FlowNeedle needle, Timer timer, Queue<(TimerDurationNode Node, float Duration)> waiting)
    {
        while (timer.IsStarted && waiting.TryPeek(out var next))
        {
            if (timer.HasPassedDuration(next.Duration))
            {
                waiting.Dequeue();
                next.Node.Continue(needle);
            }

            yield return null;
        }
    }
}
