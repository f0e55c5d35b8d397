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

        using var later = new PlayerRun(folder, clock: new DateTime(2026, 3, 23, 12, 0, 0, DateTimeKind.Utc));
        var letters = Core.Get<PushNotificationManager>()!;
        var changes = 0;
        letters.Changed += () => changes++;
        letters.SetupNotifications();
        Assert.Equal(["From the Lull"], letters.Arrived.Select(letter => letter.Title));

        letters.SetChannelActive(letters.GetAllChannels[2], isActive: true);
        later.Play(2);
        Assert.Equal(1, letters.UnreadCount);
        Clock.FollowSteps(new DateTime(2026, 3, 24, 16, 0, 0, DateTimeKind.Utc));
        later.Play(2);
        Assert.Equal(["Free gems", "From the Lull"], letters.Arrived.Select(letter => letter.Title));
    }
}
