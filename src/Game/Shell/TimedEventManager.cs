/*
 * Looks at the local user's saved events in each step once that user is loaded. OnStep compares
 * only the first event with the clock; if it is due, FireDue takes the due ones off the front of
 * the list and passes them to Fire, which reads their data and invokes the matching event. This
 * relies on the list being sorted by tickTime, earliest first.
 */
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Fires what was saved to happen at a certain time, in the order of the times and each once.</summary>
public sealed class TimedEventManager : Component
{
    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>What is due at the first check fell due while the game was closed.</summary>
    private bool _firstCheck = true;

    public enum Type
    {
        FoalDevelopment,
    }

    public void Add(TimedEvent timedEvent) => _userManager.LocalUser.TimedEvents.Add(timedEvent);

    protected override void OnStep()
    {
        if (!_userManager.LocalUser.IsLoaded)
        {
            return;
        }

        var now = _timeManager.UtcNowTicks();
        if (_userManager.LocalUser.TimedEvents.TimedEvents is [var next, ..] && next.tickTime < now)
        {
            FireDue(now);
        }

        _firstCheck = false;
    }

    /// <summary>They are taken out first: a handler may add another one.</summary>
    private void FireDue(long now)
    {
        var events = _userManager.LocalUser.TimedEvents;
        // With times 100, 200 and 300 and now at 200, only 100 is taken: an equal time waits.
        // ToArray is needed because RemoveRange then changes the list being read.
        var due = events.TimedEvents.TakeWhile(timedEvent => timedEvent.tickTime < now).ToArray();
        events.RemoveRange(0, due.Length);
        // At the first check, events without invokePassedEvent are dropped unfired, since they are
        // already out of the list.
        foreach (var timedEvent in due.Where(timedEvent => !_firstCheck || timedEvent.invokePassedEvent))
        {
            Guard.Run(this, () => Fire(timedEvent));
        }
    }

    /// <summary>
    /// Reads dataArray in the order TimedEvent's constructor writes it: state, then horse id. A
    /// missing element becomes null, fails to parse and is logged.
    /// </summary>
    private void Fire(TimedEvent timedEvent)
    {
        if (timedEvent.eventType != Type.FoalDevelopment)
        {
            Log.D("[TimedEventManager] Could not find an event for", timedEvent.eventType);
        }
        else if (!Enum.TryParse<HorseManager.DevelopmentState>(timedEvent.dataArray.ElementAtOrDefault(0), out var state))
        {
            Log.D("[TimedEventManager] FoalDevelopment could not parse foalState:", timedEvent.dataArray.ElementAtOrDefault(0));
        }
        else if (!int.TryParse(timedEvent.dataArray.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var horseId))
        {
            Log.D("[TimedEventManager] FoalDevelopment could not parse horseID:", timedEvent.dataArray.ElementAtOrDefault(1));
        }
        else if (_userManager.LocalUser.Horses.GetHorseBy(horseId) is { } horse)
        {
            EventManager<Horse.FoalDevelopmentEvent>.Invoke(new(state, horse));
        }
    }
}
