namespace Bramblemane.Game;

/// <summary>Begins a chapter at an hour of its own, or lets the day go on from there.</summary>
public sealed class ChapterHourNode : FlowRunnerNode
{
    private readonly Injected<ChapterHour> _chapterHour = new();
    private readonly Injected<StorageParametersManager> _storageParametersManager = new();

    /// <summary>Written "4:30".</summary>
    public TimeManager.Time Hour;

    /// <summary>Remembers that the hour has begun. Without it the sun would stand still for whoever often comes by.</summary>
    public StorageParameterBool? Once;

    [RunnerInput]
    public void Begin()
    {
        if (Once is not null)
        {
            if (_storageParametersManager.Required.GetValueOrDefault(Once))
            {
                return;
            }

            _storageParametersManager.Required.SetValue(Once, true);
        }

        _chapterHour.Required.Begin(Hour);
    }

    [RunnerInput]
    public void GoOn() => _chapterHour.Required.GoOn();
}
