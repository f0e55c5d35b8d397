/*
 * Tests what the date brings about: happenings that follow one another, the season told to a
 * newcomer, and events saved for later. At moves the TimeManager to a given moment, and Plan adds
 * an event for the horse with the number 1, counted from the manager's present time. The Note
 * methods write what is raised into one shared list, so its order is the order of the
 * announcements. They must be unsubscribed in the end, because EventManager keeps them beyond a
 * single run.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>What happens by the date: events of the calendar, and what was saved to happen later.</summary>
public class CalendarTests : PlayerTests
{
    private readonly List<string> _heard = [];

    [Fact]
    public void Happenings_take_turns_and_are_announced_when_they_change()
    {
        using var player = new PlayerRun(NewFolder(), load: false);
        var happenings = Core.Get<HappeningManager>()!;
        EventManager<Happening.HappeningStarted>.Subscribe(NoteStart);
        EventManager<Happening.HappeningEnded>.Subscribe(NoteEnd);

        At("2026-01-30 23:58");
        player.Play(61);
        Assert.Equal("The Long Scarf", happenings.ActiveHappening?.Name);
        // Drops what was announced while the manager found its first happening, leaving the list
        // for the change alone.
        _heard.Clear();
        // From 23:58, 61 and 120 seconds lead to just past 00:01, so midnight lies within this
        // stretch and almost two days remain.
        player.Play(120);
        Assert.Equal(["The Long Scarf ends", "Sundry's Weekend begins"], _heard);
        Assert.Equal("1d 23h", happenings.TimeLeftActiveHappeningAsString());

        // 59 minutes and 30 seconds are left, and the half minute is dropped.
        At("2026-02-01 23:00:30");
        Assert.Equal(("0h 59m", false), (happenings.TimeLeftActiveHappeningAsString(), happenings.HasActiveHappeningExpired()));
        // Past the end the time left stays at zero instead of going negative, and the happening
        // counts as expired before another has replaced it.
        At("2026-02-02 00:00:01");
        Assert.Equal(("0h 0m", true), (happenings.TimeLeftActiveHappeningAsString(), happenings.HasActiveHappeningExpired()));
        player.Play(61);
        Assert.Equal("The Long Scarf", happenings.ActiveHappening?.Name);
        EventManager<Happening.HappeningStarted>.Unsubscribe(NoteStart);
        EventManager<Happening.HappeningEnded>.Unsubscribe(NoteEnd);
    }

    /// <summary>
    /// The own day differs from the UTC day in both cases: 02:00 on the 25th is 18:00 on the 24th
    /// at -8, and 20:00 on the 24th is 06:00 on the 25th at +10.
    /// </summary>
    [Theory]
    [InlineData("2026-03-25 02:00", -8, "15", "16")]
    [InlineData("2026-03-24 20:00", 10, "16", "17")]
    public void A_newcomer_s_first_start_tells_of_the_season_and_the_happening_of_the_own_day(string utc, int zone, string season, string scarf)
    {
        using var player = new PlayerRun(NewFolder(), load: false, clock: DateTime.Parse(utc, CultureInfo.InvariantCulture));
        // The zone has to be set before loading, since the backend is told the season and the
        // round at that time.
        Clock.FollowSteps(Clock.UtcNow, TimeSpan.FromHours(zone));
        player.Load();
        Assert.Equal((season, scarf), (player.Backend.TitleData["season"], player.Backend.TitleData["round_scarf"]));
    }

    [Fact]
    public void Saved_events_fire_once_in_order_whatever_their_handlers_do()
    {
        var folder = NewFolder();
        var start = new DateTime(2026, 3, 14, 9, 0, 0, DateTimeKind.Utc);
        using (var player = new PlayerRun(folder, clock: start))
        {
            player.Play(0.1f);
            EventManager<Horse.FoalDevelopmentEvent>.Subscribe(NoteFoal);
            Plan(20, HorseManager.DevelopmentState.Adult);
            Plan(10, HorseManager.DevelopmentState.FoalClaimed);
            player.Play(9);
            Assert.Empty(_heard);
            player.Play(20);
            // FoalClaimed, due after 10 seconds, plans FoalUnclaimed for the same moment from
            // within its handler; that one still comes before Adult, due after 20.
            Assert.Equal(["FoalClaimed", "FoalUnclaimed", "Adult"], _heard);

            // Both fall due after the save and are a day late on the return, when just the one
            // with invokePassedEvent is raised.
            Plan(60, HorseManager.DevelopmentState.Adult);
            Plan(61, HorseManager.DevelopmentState.Fetus, invokePassedEvent: true);
            player.Save();
            EventManager<Horse.FoalDevelopmentEvent>.Unsubscribe(NoteFoal);
        }

        _heard.Clear();
        // The run below loads as it is created, so the handler has to be in place before it.
        EventManager<Horse.FoalDevelopmentEvent>.Subscribe(NoteFoal);
        using var later = new PlayerRun(folder, clock: start.AddDays(1));
        later.Play(1);
        Assert.Equal(["Fetus"], _heard);
        Assert.Equal(0, later.User.TimedEvents.CountEvents());
        EventManager<Horse.FoalDevelopmentEvent>.Unsubscribe(NoteFoal);
    }

    private static void At(string moment) => Core.Get<TimeManager>()!.Setup(DateTime.Parse(moment, CultureInfo.InvariantCulture));

    private static void Plan(int seconds, HorseManager.DevelopmentState state, bool invokePassedEvent = false)
    {
        // Needs a loaded user who owns this horse, so Plan can't be called before the player has
        // loaded.
        var horse = Core.Get<UserManager>()!.LocalUser.Horses.GetHorseBy(1)!;
        var at = Core.Get<TimeManager>()!.UtcNow().AddSeconds(seconds).Ticks;
        Core.Get<TimedEventManager>()!.Add(new TimedEvent(at, invokePassedEvent, new(state, horse)));
    }

    private void NoteStart(Happening.HappeningStarted raised) => _heard.Add($"{raised.Happening.Name} begins");

    private void NoteEnd(Happening.HappeningEnded raised) => _heard.Add($"{raised.Happening.Name} ends");

    /// <summary>The first one adds another that is due at once.</summary>
    private void NoteFoal(Horse.FoalDevelopmentEvent raised)
    {
        _heard.Add(raised.FoalState.ToString());
        // FoalUnclaimed doesn't meet this condition, so the chain ends after one addition.
        if (raised.FoalState == HorseManager.DevelopmentState.FoalClaimed)
        {
            Plan(0, HorseManager.DevelopmentState.FoalUnclaimed);
        }
    }
}
