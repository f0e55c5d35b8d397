namespace Bramblemane.Game;

/// <summary>Notes that the player has come to a point of the story.</summary>
public sealed class AnalyticsEventNode : FlowRunnerNode
{
    [Required]
    public string EventName = "";

    [RunnerInput]
    public void OnRun() => AnalyticsHelper.Event(EventName);
}
