namespace Bramblemane.Game;

/// <summary>Stops the world's day at an hour, or lets it go on from the hour that it would be.</summary>
public sealed class OverrideRelativeTimeNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    public bool OverrideRelativeTime;

    public TimeManager.Time RelativeTimeOverride;

    [RunnerInput]
    public void OnRun()
    {
        if (_gameTimeManager.Get is not { } manager)
        {
            return;
        }

        if (OverrideRelativeTime)
        {
            manager.RelativeTimeOverride = RelativeTimeOverride;
        }

        manager.OverrideRelativeTime = OverrideRelativeTime;
    }
}
