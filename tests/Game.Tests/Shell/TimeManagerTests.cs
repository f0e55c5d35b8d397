/*
 * Checks the game's clock: when days and weeks turn, whom the clock believes, and what first
 * session and first day mean. Tests that span several runs hand the same folder on, so that a
 * later run reads what an earlier one saved. Begin and End enclose a run in which turns are noted;
 * NoteDay and NoteWeek write into _turns, and Take empties it, so each check sees only what
 * happened since the last one. Play counts in seconds of game time.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

public class TimeManagerTests : PlayerTests
{
    private readonly List<string> _turns = [];

    /// <summary>
    /// The end is the midnight after the last day of the week: the 7th still belongs to the first
    /// week, which ends as the 8th begins. Days from the 29th on join the first week of the next
    /// month, so 29 March runs to 8 April and 31 December to 8 January.
    /// </summary>
    [Theory]
    [InlineData("2026-03-06 23:59", "2026-03-08")]
    [InlineData("2026-03-07 00:00", "2026-03-08")]
    [InlineData("2026-03-08 00:00", "2026-03-15")]
    [InlineData("2026-03-28 12:00", "2026-03-29")]
    [InlineData("2026-03-29 12:00", "2026-04-08")]
    [InlineData("2026-02-28 12:00", "2026-03-01")]
    [InlineData("2026-12-31 12:00", "2027-01-08")]
    public void Weeks_end_with_the_7th_14th_21st_and_28th(string moment, string end) =>
        Assert.Equal(DateTime.Parse(end, CultureInfo.InvariantCulture), GameWeek.EndAfter(DateTime.Parse(moment, CultureInfo.InvariantCulture)));

    [Fact]
    public void Days_and_weeks_turn_once_while_playing_and_between_runs()
    {
        var folder = NewFolder();
        using (var player = Begin(folder, "2026-03-06 23:59:59"))
        {
            player.Play(3);
            // The first day and week come from loading a new profile in Begin, the second day from
            // the midnight that falls within the three seconds.
            Assert.Equal(["day", "week", "day"], Take());
            Assert.Equal("Is Saturday", Assert.Single(Weekdays()));

            At("2026-03-07 23:59:59");
            player.Play(3);
            // Midnight leads from the 7th to the 8th, where a new week begins, so both turns are
            // raised, and three more seconds bring no repetition.
            Assert.Equal(["day", "week"], Take());
            player.Play(3);
            Assert.Empty(Take());
            End();
        }

        using (var sameDay = Begin(folder, "2026-03-08 20:00"))
        {
            // The 8th was already begun in the previous run, so loading the same day again raises
            // nothing.
            Assert.Empty(Take());
            Assert.Equal("Is Sunday", Assert.Single(Weekdays()));
            End();
        }

        using (var nextDay = Begin(folder, "2026-03-09 08:00"))
        {
            Assert.Equal(["day"], Take());
            End();
        }

        using var nextMonth = Begin(folder, "2026-04-01 08:00");
        // More than three weeks lie between the runs, yet the day and the week are raised once
        // each and not once for every one missed.
        Assert.Equal(["day", "week"], Take());
        End();
    }

    [Fact]
    public void The_clock_follows_the_server_and_not_the_device()
    {
        using var player = new PlayerRun(NewFolder());
        var clock = Core.Get<TimeManager>()!;
        Assert.True(player.Ask<bool>(clock.LoadServerTime));
        Assert.Equal(Clock.LocalNow, clock.UtcNow(), TimeSpan.FromSeconds(1));
        var before = clock.UtcNow();

        // The device jumps three days ahead after the server time was loaded. The game's clock
        // moves on by the 119 seconds played and no more.
        Clock.FollowSteps(Clock.UtcNow.AddDays(3));
        player.Play(119);

        Assert.Equal(before.AddSeconds(119), clock.UtcNow(), TimeSpan.FromSeconds(1));
        // Of 119 seconds only one full minute counts.
        Assert.Equal((1, true, true), (clock.ElapsedMinutesPlayedInSession, clock.IsFirstSession, clock.IsFirstDay));
    }

    [Fact]
    public void A_journey_moves_the_players_clock_and_morning_and_brings_no_day_twice_and_no_gems_sooner()
    {
        using var player = Begin(NewFolder(), "2026-03-14 00:59:59");
        var (clock, store) = (Core.Get<TimeManager>()!, Core.Get<IAPManager>()!);
        // Taking the turns of the first load here empties the list, so the empty check at the end
        // speaks of the travelling alone.
        Assert.Equal(["day", "week"], Take());

        TravelTo(zone: -1);
        // An hour to the west sets the clock back to just before midnight, and the three seconds
        // carry it into the 14th a second time. That day has already been raised, so it must not
        // come again.
        Assert.Equal(new DateTime(2026, 3, 14, 0, 0, 2), clock.UtcNow(), TimeSpan.FromSeconds(1));
        Assert.Null(player.Ask<string?>(answer => store.CollectDailyCurrency(collectDouble: false, answer)));
        Assert.Equal(30, store.TimeLeftUntilCanCollect.TotalHours, tolerance: 0.1);

        TravelTo(zone: 9);
        Assert.Equal(new DateTime(2026, 3, 14, 10, 0, 5), clock.UtcNow(), TimeSpan.FromSeconds(1));
        // The clock has jumped ten hours ahead, but the wait for the next gems is still 30 hours:
        // it does not depend on the time zone.
        Assert.Equal(30, store.TimeLeftUntilCanCollect.TotalHours, tolerance: 0.1);
        Assert.Empty(Take());
        End();

        void TravelTo(int zone)
        {
            Clock.FollowSteps(Clock.UtcNow, TimeSpan.FromHours(zone));
            player.Play(3);
        }
    }

    [Fact]
    public void Whoever_once_played_with_the_date_ahead_still_makes_friends_with_horses()
    {
        var (folder, today) = (NewFolder(), new DateTime(2026, 3, 10, 9, 0, 0, DateTimeKind.Utc));
        // This run lives two days ahead and saves, so the profile holds times that lie in the
        // future for the next run.
        using (var ahead = new PlayerRun(folder, clock: today.AddDays(2)))
        {
            var herd = Core.Get<HorseManager>()!;
            ahead.User.Horses.Add(herd.GenerateHorseModel(herd.Breeds[0]), "Any", isNew: false, AnimalSourceType.Befriended);
            ahead.Save();
        }

        using var player = new PlayerRun(folder, clock: today);
        var clock = Core.Get<TimeManager>()!;
        Assert.True(player.Ask<bool>(clock.LoadServerTime));
        // The game's clock does not fall behind the time in the profile, although device and
        // server say today. Otherwise the friendship could not be greeted until the two days had
        // passed.
        Assert.True(clock.UtcNow() > today.AddDays(2));
        var horse = player.User.Horses.Befriended[0];
        Assert.True(player.User.Horses.EmoteFriendshipable(horse, 1));
        player.User.Horses.SetLastTimeEmote(horse, 1);
        Assert.False(player.User.Horses.EmoteFriendshipable(horse, 1));
    }

    [Fact]
    public void The_first_day_outlasts_the_first_session_and_ends_at_midnight()
    {
        var folder = NewFolder();
        var start = new DateTime(2026, 3, 14, 11, 0, 0, DateTimeKind.Utc);
        // The offsets are hours after 11:00: at once, six minutes later, and the next day at the
        // same time. Each run saves, so the next one knows that a session has gone before.
        foreach (var (hours, isFirstSession, isFirstDay) in new[] { (0, true, true), (0.1, false, true), (24, false, false) })
        {
            using var player = new PlayerRun(folder, clock: start.AddHours(hours)).Play(0.1f).Save();
            var clock = Core.Get<TimeManager>()!;
            Assert.Equal((isFirstSession, isFirstDay), (clock.IsFirstSession, clock.IsFirstDay));
            // Time left and present time together must give the coming midnight: at 11:00 that is
            // 13 hours.
            Assert.Equal(clock.UtcNow().Date.AddDays(1), clock.UtcNow() + clock.TimeDaily.TimeToEndTime, TimeSpan.FromSeconds(1));
        }
    }

    private static DateTime Read(string moment) => DateTime.Parse(moment, CultureInfo.InvariantCulture);

    private static void At(string moment) => Core.Get<TimeManager>()!.Setup(Read(moment));

    private static IEnumerable<string> Weekdays() => Core.Get<TimeManager>()!.WeekdayParameters
        .Where(day => Core.Get<StorageParametersManager>()!.GetValueOrDefault(day))
        .Select(day => day.Name);

    /// <summary>
    /// The run is made without loading, because loading can already raise a new day or week and the
    /// handlers must be subscribed before that.
    /// </summary>
    private PlayerRun Begin(string folder, string moment)
    {
        var player = new PlayerRun(folder, load: false, clock: Read(moment));
        EventManager<Time.NewDayEvent>.Subscribe(NoteDay);
        EventManager<Time.NewWeekEvent>.Subscribe(NoteWeek);
        player.Load();
        player.Play(0.1f);
        return player;
    }

    /// <summary>
    /// Call this while the run is still alive, before leaving its using block, or the handlers stay
    /// subscribed beyond it.
    /// </summary>
    private void End()
    {
        EventManager<Time.NewDayEvent>.Unsubscribe(NoteDay);
        EventManager<Time.NewWeekEvent>.Unsubscribe(NoteWeek);
    }

    private string[] Take()
    {
        var turns = _turns.ToArray();
        _turns.Clear();
        return turns;
    }

    private void NoteDay(Time.NewDayEvent raised) => _turns.Add("day");

    private void NoteWeek(Time.NewWeekEvent raised) => _turns.Add("week");
}
