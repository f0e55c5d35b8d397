namespace Bramblemane.Game;

/// <summary>Some days that come back after a fixed number of days, the same on every machine.</summary>
public sealed class RepeatingPeriod
{
    [Required]
    public DateTime FirstDay;

    public int EveryDays = 28;

    public int Days = 28;

    /// <summary>The running period, or else the next one; its end is the first moment that no longer belongs to it.</summary>
    public (DateTime Start, DateTime End) At(DateTime now)
    {
        var begun = Math.Max(0, (int)Math.Floor((now - FirstDay).TotalDays / EveryDays));
        var start = FirstDay.AddDays(begun * (double)EveryDays);
        if (now >= start.AddDays(Days))
        {
            start = start.AddDays(EveryDays);
        }

        return (start, start.AddDays(Days));
    }
}
