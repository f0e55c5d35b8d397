/*
 * Checks what leaves the game as a report, once for errors and once for analytics events. The
 * first test logs through Log, lets CrashReports hand its reports to a list, and counts what
 * arrives. The second collects each written event as one line of text, so that the order of the
 * parameters is compared along with their values.
 */
namespace Bramblemane.Game.Tests;

public class ReportTests
{
    [Fact]
    public void Every_distinct_error_is_told_once_with_what_the_game_was_doing()
    {
        // The 46 errors are the 16 that remain of a thousand equal ones and the 30 numbered ones
        // logged further down.
        using var run = GameRun.OfEmptyScene().ExpectErrors(46);
        using var reports = new CrashReports();
        var sent = new List<IReadOnlyDictionary<string, string>>();
        CrashReportHelper.SetCustomKey("quests", "of a child");
        CrashReportHelper.IsCollectionEnabled = true;
        CrashReportHelper.SetCustomKey("windows", "settings");

        Log.W("a warning");
        for (var step = 0; step < 1000; step++)
        {
            Log.E("a latch broke");
        }

        reports.Send(sent.Add);
        // The second call adds nothing: an error that was sent once is not sent again, and the
        // warning made no report at all.
        reports.Send(sent.Add);
        Assert.Equal(16, run.Errors.Count);

        var report = Assert.Single(sent);
        Assert.Equal(["Device", "Condition", "Stacktrace", "Version", "BuildNumber"], report.Keys);
        Assert.Equal("a latch broke ", report["Condition"]);
        // The stack trace opens with the custom key set after collection was enabled; the key set
        // before that does not come first.
        Assert.StartsWith("windows: settings", report["Stacktrace"], StringComparison.Ordinal);

        foreach (var number in Enumerable.Range(0, 30))
        {
            Log.E("latch", number);
        }

        reports.Send(sent.Add);
        // The total stops at 20: one report from before and 19 for the 30 numbered errors,
        // although these all differ.
        Assert.Equal(20, sent.Count);
    }

    [Fact]
    public void Reports_of_play_carry_the_session_first()
    {
        using var run = GameRun.OfEmptyScene();
        var lines = new List<string>();
        AnalyticsLog.Written += written => lines.Add(
            $"{written.Name}: {string.Join(", ", written.Parameters.Select(parameter => $"{parameter.Name} {parameter.Value}"))}");

        AnalyticsHelper.Event(AnalyticsConstants.Events.Harmony.LevelChanged);
        AnalyticsHelper.TransactionFailed("Red satchel", "too dear");
        AnalyticsHelper.Initialize("s1", "", "test", new DateTime(2026, 3, 14));
        AnalyticsHelper.Event(AnalyticsConstants.Events.Harmony.LevelChanged);
        AnalyticsHelper.Event(AnalyticsConstants.Events.Items.PickedUp, (AnalyticsConstants.Keys.Name, "Carrot"), (AnalyticsConstants.Keys.Amount, 2L));
        AnalyticsHelper.TransactionSuccessful("Red satchel", 20, "Item");

        // Events raised before Initialize are written at once and without a session; later ones
        // carry session_id ahead of their own parameters. The last line takes its platform from
        // the machine, since the expected text would otherwise hold on one system only.
        Assert.Equal(
            [
                "harmony_level_changed: ",
                "iap_purchase_failed: item_name Red satchel, error_message too dear, affiliation Unknown",
                "harmony_level_changed: session_id s1",
                "item_picked_up: session_id s1, name Carrot, amount 2",
                $"purchase: session_id s1, item_name Red satchel, value 20, currency GC, type Item, affiliation {Environment.OSVersion.Platform}",
            ],
            lines);
        Assert.Equal(["environment", "first_login_timestamp"], AnalyticsLog.Properties.Keys.Order());
    }
}
