namespace Bramblemane.Game;

/// <summary>The server's clock, and the turn of days and weeks by it.</summary>
public sealed class TimeManager : Component
{
    public DateTime UtcNow() => Clock.LocalNow;

    public long UtcNowTicks() => UtcNow().Ticks;
}
