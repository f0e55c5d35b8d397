/*
 * Asks the game's time manager anew at each read and keeps no time of its own, so the outputs
 * follow the manager's current state.
 */
namespace Bramblemane.Game;

/// <summary>Tells the hour of the world's day.</summary>
public sealed class TimeOfDayNode : FlowBaseNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    /// <summary>Written "6:30 - 20:00".</summary>
    public TimeManager.BetweenTime BetweenTime;

    [Output]
    public bool IsDayTime => _gameTimeManager.Required.IsDayTime;

    [Output]
    public bool IsNightTime => _gameTimeManager.Required.IsNightTime;

    /// <summary>
    /// Goes through Get, so without a manager the answer is false.
    /// </summary>
    [Output]
    public bool IsNowBetweenTimes => _gameTimeManager.Get is { } manager && BetweenTime.IsBetween(manager.RelativeTimeNow());
}
