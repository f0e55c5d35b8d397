namespace Bramblemane.Game;

/// <summary>The turn of real days and weeks, by the server's clock.</summary>
public static class Time
{
    public record struct NewDayEvent;

    public record struct NewWeekEvent;
}

/// <summary>Day and night inside the game.</summary>
public static class GameTimeOfDay
{
    public record struct ChangedEvent(bool ToDayTime)
    {
        public readonly bool ToNightTime => !ToDayTime;
    }
}

/// <summary>What has spawned in the world and will spawn next.</summary>
public static class SpawnResults
{
    /// <summary>Comes before every <see cref="GameTimeOfDay.ChangedEvent"/>, so that spawns are settled when others react.</summary>
    public record struct BeforeRespawnEvent(bool ToDayTime)
    {
        public readonly bool ToNightTime => !ToDayTime;
    }
}
