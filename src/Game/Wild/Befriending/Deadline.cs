namespace Bramblemane.Game;

/// <summary>The game time at which an animal changes its mind. One that is not set never passes.</summary>
internal readonly record struct Deadline(double Time)
{
    public bool IsSet => Time > 0;

    public bool HasPassed => IsSet && Clock.Time > Time;

    /// <summary>Not set for 0 seconds or less.</summary>
    public static Deadline In(float seconds) => new(seconds > 0 ? Clock.Time + seconds : 0);
}
