namespace Bramblemane.Game;

/// <summary>Skips the world's hours until those at which a chapter plays. During them it does nothing.</summary>
public sealed class ChapterHourNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    /// <summary>Written "4:30 - 6:30".</summary>
    public TimeManager.BetweenTime Hours;

    [RunnerInput]
    public void Begin()
    {
        if (!Hours.IsBetween(_gameTimeManager.Required.RelativeTimeNow()))
        {
            _gameTimeManager.Required.SkipTo(Hours.Start);
        }
    }
}
