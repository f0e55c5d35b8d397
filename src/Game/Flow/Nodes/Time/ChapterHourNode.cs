namespace Bramblemane.Game;

/// <summary>Begins a chapter at an hour of its own, or lets the day go on from there.</summary>
public sealed class ChapterHourNode : FlowRunnerNode
{
    private readonly Injected<ChapterHour> _chapterHour = new();

    /// <summary>Written "4:30".</summary>
    public TimeManager.Time Hour;

    [RunnerInput]
    public void Begin() => _chapterHour.Required.Begin(Hour);

    [RunnerInput]
    public void GoOn() => _chapterHour.Required.GoOn();
}
