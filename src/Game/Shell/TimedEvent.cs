namespace Bramblemane.Game;

/// <summary>Something saved that is to happen at a certain time of the server's clock.</summary>
public sealed class TimedEvent
{
    public long tickTime;

    /// <summary>Happens even when the game did not run at its time.</summary>
    public bool invokePassedEvent;
    public TimedEventManager.Type eventType;
    public string[] dataArray = [];
}
