/*
 * Remembers when the game's relative time last changed, and fails once it has kept one value for
 * twelve seconds.
 */
using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>The hours pass, so that morning comes.</summary>
internal sealed class TimePasses : Law
{
    private const float MostSeconds = 12;

    private readonly Injected<GameTimeManager> _gameTimeManager = new();
    private TimeManager.Time? _hour;
    private double _since;

    public override string Fault => "The sun stands still";

    public override bool Holds()
    {
        // Without a manager the wait starts anew at each call, so it cannot run out.
        if (_gameTimeManager.Get is not { } time || time.RelativeTimeNow() != _hour)
        {
            (_hour, _since) = (_gameTimeManager.Get?.RelativeTimeNow(), Clock.Time);
        }

        return Clock.Time - _since < MostSeconds;
    }
}
