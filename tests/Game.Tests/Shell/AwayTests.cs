/*
 * Covers timed events, happenings and letters across the gap between two sessions. The tests about
 * absence end one PlayerRun, then start another on the same folder with a later clock, so what the
 * second finds is what the first left there. The happenings test stays in one session and moves
 * the game's time instead.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What happens at its time, while the game runs and while it does not.</summary>
public class AwayTests : PlayerTests
{
    [Fact]
    public void Timed_events_fire_once_and_in_order_and_the_missed_ones_only_if_they_wish()
    {
        var folder = NewFolder();
        var heard = new List<string>();
        using (var player = new PlayerRun(folder, clock: new DateTime(2026, 3, 14, 9, 0, 0, DateTimeKind.Utc)))
        {
            EventManager<Horse.FoalDevelopmentEvent>.Subscribe(Hear);
            var horse = player.User.Horses.Befriended[0];
            var now = Core.Get<TimeManager>()!.UtcNow();
            // The later event is added first, so the order heard below shows that time decides and
            // not the order of adding.
            Add(now.AddSeconds(2), HorseManager.DevelopmentState.Adult, invokePassedEvent: false);
            Add(now.AddSeconds(1), HorseManager.DevelopmentState.FoalUnclaimed, invokePassedEvent: false);
            // These two fall due on 15 March, while nobody plays; they differ in
            // invokePassedEvent, which decides whether a missed event is still raised.
            Add(now.AddDays(1), HorseManager.DevelopmentState.Fetus, invokePassedEvent: false);
            Add(now.AddDays(1), HorseManager.DevelopmentState.FoalClaimed, invokePassedEvent: true);
            player.Play(3).Save();
            Assert.Equal(["FoalUnclaimed", "Adult"], heard);
            // The subscription outlasts the player, so without this the one made for the next
            // session would be a second and Hear would note events twice.
            EventManager<Horse.FoalDevelopmentEvent>.Unsubscribe(Hear);

            void Add(DateTime time, HorseManager.DevelopmentState state, bool invokePassedEvent) =>
                Core.Get<TimedEventManager>()!.Add(new TimedEvent(time.Ticks, invokePassedEvent, new(state, horse)));
        }

        // Loading is held back until Hear is subscribed, so that an event raised while catching up
        // is not missed.
        using var later = new PlayerRun(folder, load: false, clock: new DateTime(2026, 3, 17, 9, 0, 0, DateTimeKind.Utc));
        EventManager<Horse.FoalDevelopmentEvent>.Subscribe(Hear);
        later.Load().Play(1);
        EventManager<Horse.FoalDevelopmentEvent>.Unsubscribe(Hear);
        Assert.Equal(["FoalClaimed"], heard[2..]);
        // The missed Fetus event is gone as well, although it was never raised.
        Assert.Empty(later.User.TimedEvents.TimedEvents);

        void Hear(Horse.FoalDevelopmentEvent raised) => heard.Add(raised.FoalState.ToString());
    }

    [Fact]
    public void Of_happenings_that_overlap_the_first_runs_and_the_other_takes_over()
    {
        using var player = new PlayerRun(NewFolder(), clock: new DateTime(2025, 1, 21, 12, 0, 0, DateTimeKind.Utc));
        var happenings = Core.Get<HappeningManager>()!;
        Assert.Equal("lamps", happenings.ActiveHappening?.Id);
        // Counted from noon to midnight, a moment has already passed, and the part of a minute is
        // dropped.
        Assert.Equal("11h 59m", happenings.TimeLeftActiveHappeningAsString());

        // One second past midnight the first happening has expired; the second takes its place
        // during the play that follows.
        Core.Get<TimeManager>()!.Setup(new DateTime(2025, 1, 22, 0, 0, 1));
        Assert.True(happenings.HasActiveHappeningExpired());
        player.Play(61);
        Assert.Equal("scarf", happenings.ActiveHappening?.Id);
        Assert.Equal("6d 23h", happenings.TimeLeftActiveHappeningAsString());
    }

    [Fact]
    public void Letters_reach_who_was_away_unless_their_kind_is_switched_off()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, clock: new DateTime(2026, 3, 16, 20, 0, 0, DateTimeKind.Utc)))
        {
            Core.Get<PushNotificationManager>()!.SetupNotifications();
            Assert.Empty(Core.Get<PushNotificationManager>()!.Arrived);
        }

        using var later = new PlayerRun(folder, clock: new DateTime(2026, 3, 23, 12, 0, 0, DateTimeKind.Utc));
        var letters = Core.Get<PushNotificationManager>()!;
        var changes = 0;
        letters.Changed += () => changes++;
        letters.SetupNotifications();
        Assert.Equal(["From the Lull"], letters.Arrived.Select(letter => letter.Title));

        letters.SetChannelActive(letters.GetAllChannels[2], isActive: true);
        later.Play(2);
        // Switching a channel on delivers nothing by itself, so the one letter is still the only
        // unread one.
        Assert.Equal(1, letters.UnreadCount);
        // The clock jumps while the session runs, and the next letter arrives without another
        // setup; the newest stands first.
        Clock.FollowSteps(new DateTime(2026, 3, 24, 16, 0, 0, DateTimeKind.Utc));
        later.Play(2);
        Assert.Equal(["Free gems", "From the Lull"], letters.Arrived.Select(letter => letter.Title));
    }
}
