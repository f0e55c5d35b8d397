namespace Bramblemane.Server;

/// <summary>
/// The server's time, which all players share. It never goes back, even when the machine's clock does, between two runs
/// or in the middle of one: what was due stays due, and no day comes twice. It then runs ahead of the machine by a lead,
/// which is stored, so that time also passes while no server runs.
/// </summary>
internal sealed class ServerClock(Func<DateTime> machine, DateTime last, TimeSpan lead)
{
    private readonly Lock _gate = new();
    private DateTime _last = last;

    /// <summary>Tests move time forward with it.</summary>
    public TimeSpan Shift { get; set; }

    public TimeSpan Lead { get; private set; } = lead;

    public DateTime UtcNow
    {
        get
        {
            lock (_gate)
            {
                // A clock that was behind and has been set right needs no lead any more.
                var read = machine() + Shift;
                Lead = read >= _last ? TimeSpan.Zero : TimeSpan.FromTicks(Math.Max(Lead.Ticks, (_last - read).Ticks));
                return _last = read + Lead;
            }
        }
    }
}
