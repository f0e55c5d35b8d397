/*
 * Checks that run-wide managers sit on Core's own object in the scene of the whole run, and that
 * logged errors reach the server's reports even when they come before the login. The second test
 * reads the server's database directly, after the player's run has ended.
 */
using Microsoft.Data.Sqlite;

namespace Bramblemane.Game.Tests;

public class CoreTests : PlayerTests
{
    [Fact]
    public void The_run_wide_managers_are_there_from_the_first_step_on()
    {
        using var run = GameRun.OfGame().Step(2);

        Assert.NotNull(Core.Instance);
        Assert.Same(Core.Instance.SceneObject.Get<VendorManager>(), Core.Get<VendorManager>());
        Assert.Same(SceneLoader.WholeRun, Core.Instance.SceneObject.Scene);
    }

    [Fact]
    public void An_error_before_the_login_reaches_the_server_after_it_and_hides_no_later_one()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, load: false).ExpectErrors(2))
        {
            Log.E("a latch broke");
            player.Play(0.1f).Load().Play(0.5f);
            Log.E("a hinge broke");
            player.Play(0.5f);
        }

        // Without pooling, the connection lets go of the file as soon as it is disposed.
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "server", "accounts.db")};Pooling=false");
        database.Open();
        using var query = new SqliteCommand("SELECT group_concat(content) FROM reports", database);
        // Both messages must appear in order, each behind its own title_crash.
        Assert.Matches("title_crash.*a latch broke.*title_crash.*a hinge broke", (string)query.ExecuteScalar()!);
    }
}
