namespace Bramblemane.Game;

/// <summary>Holds the game's time. Each pause needs an end of its own.</summary>
public sealed class TimeNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _timeManager = new();

    /// <summary>Seconds since the game was started, without the pauses.</summary>
    [Output]
    public float GameTime => (float)Clock.Time;

    [RunnerInput]
    public void Pause() => _timeManager.Required.Pause();

    [RunnerInput]
    public void Unpause() => _timeManager.Required.Unpause();
}
