/*
 * Checks how PushNotificationManager delivers letters, on a clock that the tests move themselves.
 * The first two tests call the manager directly within a PlayerRun and read what arrived through
 * Titles; the third goes through the main menu and borrows Begin, Find and Shows from MenuTests.
 * Arrival takes playing time, so the tests play or step on after a letter falls due before they
 * look for it.
 */
namespace Bramblemane.Game.Tests;

public class LetterTests : PlayerTests
{
    [Fact]
    public void Letters_reach_who_was_away_unless_their_kind_is_switched_off()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, clock: new DateTime(2026, 3, 16, 20, 0, 0, DateTimeKind.Utc)))
        {
            Core.Get<PushNotificationManager>()!.SetupNotifications();
            Assert.Empty(Core.Get<PushNotificationManager>()!.Arrived);
        }

        // The same folder is opened a week later, so what arrives is owed to the absence that
        // began with the first run.
        using var later = new PlayerRun(folder, clock: new DateTime(2026, 3, 23, 12, 0, 0, DateTimeKind.Utc));
        var letters = Core.Get<PushNotificationManager>()!;
        var changes = 0;
        letters.Changed += () => changes++;
        later.Play(1.5f);
        letters.SetupNotifications();
        Assert.Equal(["From the Lull"], Titles());
        Assert.Equal(1, letters.GetStartupState().ChannelId);

        // Switching the channel on brings nothing at once: the count stays at 1 until the clock
        // moves to 16:00 of the next day. The newest letter then stands first.
        letters.SetChannelActive(letters.GetAllChannels[1], isActive: true);
        later.Play(2);
        Assert.Equal(1, letters.UnreadCount);
        Clock.FollowSteps(new DateTime(2026, 3, 24, 16, 0, 0, DateTimeKind.Utc));
        later.Play(2);
        Assert.Equal(["Free gems", "From the Lull"], Titles());
    }

    [Fact]
    public void A_letter_replaces_the_one_with_its_id_and_those_without_one_all_arrive()
    {
        using var player = new PlayerRun(NewFolder());
        var letters = Core.Get<PushNotificationManager>()!;
        // Id 0 counts as no id, so both such letters stay, while the second 7 drives out the
        // first. The fair copy stands where it was scheduled, ahead of the others, not in the
        // draft's old place.
        foreach (var (id, title) in new[] { (7, "draft"), (0, "first"), (0, "second"), (7, "fair copy"), (8, "withdrawn") })
        {
            letters.ScheduleNotification(letters.GetAllChannels[0], id, title, "", Clock.LocalNow);
        }

        letters.CancelNotification(letters.GetAllChannels[0], 8);
        player.Play(2);
        Assert.Equal(["fair copy", "second", "first"], Titles());
    }

    [Fact]
    public void Every_daily_claim_asks_for_the_letter_until_the_player_allows_it()
    {
        using var run = MenuTests.Begin(NewFolder());
        var letters = Core.Get<PushNotificationManager>()!;
        var gems = letters.GetAllChannels[1];

        Assert.False(IsAskedAfterClaim(isOneTime: true));
        Assert.True(IsAskedAfterClaim(isOneTime: false));
        run.Picture("allow letters").Tap(LocalizationEnum.APP_NO);
        Assert.False(letters.IsChannelEnabled(gems));
        // A refusal leaves the channel off, so the next claim that is not one-time asks again;
        // consent ends the asking.
        Assert.True(IsAskedAfterClaim(isOneTime: false));
        run.Tap(LocalizationEnum.APP_YES);
        Assert.True(letters.IsChannelEnabled(gems));
        Assert.False(IsAskedAfterClaim(isOneTime: false));

        Clock.FollowSteps(Clock.UtcNow.Date.AddDays(1).AddHours(16));
        run.Step(90).Tap(LocalizationEnum.MENU_LETTERS).Step(30).Picture("letters");
        Assert.True(MenuTests.Shows("Jericho left something on the step and denies it."));
        Assert.Equal(0, letters.UnreadCount);

        bool IsAskedAfterClaim(bool isOneTime)
        {
            EventManager<IAP.ClaimedDailyCurrency>.Invoke(new(isOneTime));
            run.Step(30);
            return MenuTests.Find<NotificationAllowWindow>() is not null;
        }
    }

    private static IEnumerable<string> Titles() => Core.Get<PushNotificationManager>()!.Arrived.Select(letter => TextSource.Translate(letter.Title));
}
