namespace Bramblemane.Game;

/// <summary>What is to happen at a certain time, the next first.</summary>
public sealed class TimedEventsModel
{
    public List<TimedEvent> timedEvents = [];
}

public class TimedEventsView(TimedEventsModel model)
{
    protected TimedEventsModel Model => model;

    public IReadOnlyList<TimedEvent> TimedEvents => model.timedEvents;

    public int CountEvents() => model.timedEvents.Count;

    public TimedEvent Get(int index) => model.timedEvents[index];
}

public sealed class TimedEventsController(TimedEventsModel model, DataMonitor monitor) : TimedEventsView(model)
{
    /// <summary>Sorts anew even for an event already there, whose time may have changed.</summary>
    public void Add(TimedEvent timedEvent)
    {
        if (!Model.timedEvents.Contains(timedEvent))
        {
            Model.timedEvents.Add(timedEvent);
        }

        Model.timedEvents.Sort((first, second) => first.tickTime.CompareTo(second.tickTime));
        monitor.SetChanged();
    }

    public void RemoveRange(int index, int count)
    {
        if (index + count <= Model.timedEvents.Count)
        {
            Model.timedEvents.RemoveRange(index, count);
        }

        monitor.SetChanged();
    }
}
