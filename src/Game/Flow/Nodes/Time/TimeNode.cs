namespace Bramblemane.Game;

/// <summary>Holds the game's time. Each pause needs an end of its own, and ends with its graph at the latest.</summary>
public sealed class TimeNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    /// <summary>Seconds since the game was started, without the pauses.</summary>
    [Output]
    public float GameTime => (float)Clock.Time;

    [RunnerInput]
    public void Pause()
    {
        var time = _gameTimeManager.Required;
        time.Pause();
        FlowHold.Take(GetFlowState(), FlowHold.Kind.Time, time.Unpause);
    }

    [RunnerInput]
    public void Unpause() => FlowHold.Release(GetFlowState(), FlowHold.Kind.Time);
}
