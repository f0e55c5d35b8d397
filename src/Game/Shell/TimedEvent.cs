using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Something saved that is to happen at a certain time of the server's clock.</summary>
public sealed class TimedEvent
{
    public long tickTime;

    /// <summary>Happens even when the game did not run at its time.</summary>
    public bool invokePassedEvent;
    public TimedEventManager.Type eventType;
    public string[] dataArray = [];

    public TimedEvent()
    {
    }

    public TimedEvent(long tickTime, bool invokePassedEvent, Horse.FoalDevelopmentEvent development)
    {
        this.tickTime = tickTime;
        this.invokePassedEvent = invokePassedEvent;
        eventType = TimedEventManager.Type.FoalDevelopment;
        dataArray = [development.FoalState.ToString(), development.HorseEntry.Id.ToString(CultureInfo.InvariantCulture)];
    }
}
