using Bramblemane.Game;

namespace Bramblemane.Harness;

/// <summary>The hours pass, so that morning comes. Where a chapter makes them wait, it does so for half an hour at most.</summary>
internal sealed class TimePasses : Law
{
    private const float MostSeconds = 12;
    private const float MostSecondsOfWaiting = 31 * 60;

    private readonly Injected<GameTimeManager> _gameTimeManager = new();
    private readonly Injected<ChapterHour> _chapterHour = new();
    private TimeManager.Time? _hour;
    private double _since;

    public override string Fault => "The sun stands still";

    public override bool Holds()
    {
        if (_gameTimeManager.Get is not { } time || time.RelativeTimeNow() != _hour)
        {
            (_hour, _since) = (_gameTimeManager.Get?.RelativeTimeNow(), Clock.Time);
        }

        return Clock.Time - _since < (_chapterHour.Get is { IsWaiting: true } ? MostSecondsOfWaiting : MostSeconds);
    }
}
