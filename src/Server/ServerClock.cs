namespace Bramblemane.Server;

/// <summary>
/// The one time all players live by. It never goes back, not even when the machine's clock does, from one run to the
/// next or in the middle of one: whatever was due stays due, and no day is lived twice.
/// </summary>
internal sealed class ServerClock(Func<DateTime> machine, DateTime last)
{
    private readonly Lock _gate = new();
    private DateTime _last = last;
    private TimeSpan _lead;

    /// <summary>Tests move time forward with it.</summary>
    public TimeSpan Shift { get; set; }

    public DateTime UtcNow
    {
        get
        {
            lock (_gate)
            {
                var now = machine() + Shift + _lead;
                if (now < _last)
                {
                    _lead += _last - now;
                    now = _last;
                }

                _last = now;
                return now;
            }
        }
    }
}
