/*
 * Plays an account through several runs of the game, with a kill, a loss or a move of files
 * between them, and checks that coins, items, horses and names come out right. A PlayerRun is
 * opened on a folder, changed and disposed, and a later run on that folder or on a crash copy
 * shows what survived. State passes between runs through these folders and through a server: the
 * run's own, kept under "server", or a GameServer that the test starts. A new account begins with
 * 100 coins, so the expected sums count from there.
 */
using Bramblemane.Protocol;
using Bramblemane.Server;
using Microsoft.Data.Sqlite;

namespace Bramblemane.Game.Tests;

#pragma warning disable xUnit1031 // A run has one thread, so its tests wait for the server instead of awaiting it.

public sealed class AccountTests : PlayerTests
{
    private static AssetDBEntryAsset Carrot => Assets.Get<AssetDBEntryAsset>("Carrot");

    /// <summary>
    /// Asked for at each use, so a test with several runs cannot hold on to the manager of an
    /// earlier one.
    /// </summary>
    private static MultiplayerManager Rooms => Core.Get<MultiplayerManager>()!;

    [Fact]
    public void What_is_earned_at_home_and_on_a_visit_comes_home_across_a_kill_on_each_side()
    {
        string killed;
        using (var atHome = new PlayerRun(NewFolder()))
        {
            atHome.User.Profile.SetName(3, 4, 5);
            atHome.User.Horses.Add(Core.Get<HorseManager>()!.GenerateHorseModel(Assets.AllOf<HorseBreed>().First()), "Ada", isNew: false, AnimalSourceType.Befriended);
            Earn(atHome, 33);
            // Copied while the run is still open, so nothing that closing it might write gets into
            // the folder the next run starts from.
            killed = atHome.Save().CopyAsAfterCrash(NewFolder());
        }

        // Port 0 lets the system pick a free port, which is why the runs take the address from
        // server.Url.
        var server = GameServer.StartAsync(new ServerOptions { Port = 0, DataFolder = NewFolder(), Linger = TimeSpan.Zero, IsForTesting = true, IsForFriends = true }).Result;
        using (var friend = new RoomGuest(server.Url, "Bo"))
        using (var visitor = new PlayerRun(killed, friends: server.Url))
        {
            Assert.Equal((133, 1, "Ada"), Owned(visitor));
            friend.Ask<object>(new Request.AddFriend(visitor.Ask<string>(answer => visitor.Backend.GetInviteCode((_, code) => answer(code!)))));
            Assert.True(visitor.Ask<bool>(answer => visitor.Backend.AddFriend(friend.Code, answer.Invoke)));
            Assert.True(visitor.Ask<bool>(answer => Rooms.JoinRoom(friend.Create()!.Room, answer)));
            Assert.Equal(("3 4 5", "Complete"), friend.Ask<FriendEntry[]>(new Request.GetFriends()).Select(other => (other.DisplayName, other.Tags[0])).Single());
            Earn(visitor, 250);
            killed = visitor.Play(5).Save().CopyAsAfterCrash(NewFolder());
        }

        string[] told = [nameof(Request.Login), nameof(Request.CreateOrGetFriendPlayerId), nameof(Request.AddFriend), nameof(Request.GetFriends), nameof(Request.GetRealtimeToken)];
        // Fails on a call outside the list, not on a listed one that never came. The visitor's
        // coins and carrots must therefore not be reported to the friends' server.
        Assert.Empty(server.Faults.Calls.Select(call => call.Split(' ')[0]).Except(told));
        server.DisposeAsync().AsTask().Wait();

        using (var atHome = new PlayerRun(killed))
        {
            // 100 at the start, 33 earned at home and 250 on the visit make 383, with one carrot
            // from each Earn.
            Assert.Equal((383, 2, "Ada"), Owned(atHome));
            atHome.Play(10);
        }

        using var last = new PlayerRun(killed);
        Assert.Equal("383/383", last.Coins);
    }

    [Fact]
    public void A_name_changed_while_the_friends_server_was_away_reaches_friends_when_it_is_back()
    {
        var server = GameServer.StartAsync(new ServerOptions { Port = 0, DataFolder = NewFolder(), Linger = TimeSpan.Zero, IsForFriends = true }).Result;
        using (var friend = new RoomGuest(server.Url, "Bo"))
        using (var player = new PlayerRun(NewFolder(), friends: server.Url))
        {
            string AskForCode() => player.Ask<string>(answer => player.Backend.GetInviteCode((_, code) => answer(code!)));
            friend.Ask<object>(new Request.AddFriend(AskForCode()));
            Assert.True(player.Ask<bool>(answer => player.Backend.AddFriend(friend.Code, answer.Invoke)));
            server.Faults.IsOffline = true;
            player.User.Profile.SetName(3, 4, 5);
            player.Play(5);
            server.Faults.IsOffline = false;
            // The code itself is not needed here. The request makes contact after the outage, and
            // by its answer the missed name must have arrived.
            AskForCode();
            Assert.Equal("3 4 5", friend.Ask<FriendEntry[]>(new Request.GetFriends()).Single().DisplayName);
        }

        server.DisposeAsync().AsTask().Wait();
    }

    /// <summary>
    /// Each case spoils the server's files twice, with play in between, and the save must fill in
    /// what is missing. 100 at the start and 5, 20 and 7 earned make 132; 1 more makes 133. The 7
    /// were earned offline, so they are in the save alone.
    /// </summary>
    [Theory]
    [InlineData("damaged")]
    [InlineData("damaged like their copy")]
    [InlineData("gone")]
    [InlineData("older")]
    [InlineData("with turned bits")]
    [InlineData("without their -wal")]
    public void A_save_gives_the_account_back_what_the_server_has_lost(string accounts)
    {
        var folder = NewFolder();
        // Reads folder at each call, so once folder is set to the crash copy this points to the
        // copy's database.
        string Database() => Path.Combine(folder, "server", "accounts.db");
        using (var player = new PlayerRun(folder))
        {
            player.User.Currency.AddSoft(5);
            player.Play(10);
        }

        // Taken between two runs, so it holds the account as it was before the 20 coins and the
        // purchase.
        var older = File.ReadAllBytes(Database());
        using (var player = new PlayerRun(folder))
        {
            Earn(player, 20);
            Assert.True(player.Ask<bool>(answer => player.Backend.CollectKOVAAdCurrency((success, _, _) => answer(success))));
            Assert.Empty(player.Ask<string>(answer => player.Backend.BuyProduct("hard_bag", answer.Invoke)));
            player.Play(10).Server.Faults.IsOffline = true;
            Earn(player, 7);
            folder = player.Save().CopyAsAfterCrash(NewFolder());
        }

        Lose();
        int gems;
        using (var player = new PlayerRun(folder))
        {
            gems = player.User.Currency.Hard;
            Assert.Equal((132, 2, true), (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot), player.Backend.HasCollectedKOVAAdCurrency));
            Assert.Equal(1, player.Ask<int?>(player.Backend.GetPocketMoney));
            Earn(player, 1);
            player.Play(10);
        }

        Lose();
        using var last = new PlayerRun(folder);
        Assert.Equal(("133/133", 3, gems), (last.Coins, last.User.Items.NumberOfItem(Carrot), last.User.Currency.Hard));

        void Lose()
        {
            // Done in every case, as SQLite's write-ahead log can hold changes that are not yet in
            // the main file. For "without their -wal" this is the whole damage, so the switch has
            // no branch for it. Deleting a file that is not there is no error.
            File.Delete(Database() + "-wal");
            switch (accounts)
            {
                case "damaged":
                    File.WriteAllText(Database(), "no accounts");
                    break;
                case "damaged like their copy":
                    File.WriteAllText(Database(), "no accounts");
                    File.WriteAllText(Database() + ".backup", "no accounts");
                    break;
                case "gone":
                    Directory.Delete(Path.GetDirectoryName(Database())!, recursive: true);
                    break;
                case "older":
                    File.WriteAllBytes(Database(), older);
                    break;
                case "with turned bits":
                    // The database stays readable but tells wrong amounts: text such as "CC":125
                    // becomes "CC":325, and the clock's last value changes its sign.
                    Execute(folder, """UPDATE accounts SET state = replace(state, '"CC":1', '"CC":3'); UPDATE clock SET last = -last""");
                    break;
            }
        }
    }

    [Fact]
    public void The_welcome_gift_waits_also_while_accounts_are_lost_and_is_taken_once()
    {
        var folder = NewFolder();
        PlayerRun Start()
        {
            var player = new PlayerRun(folder, load: false);
            Assert.True(player.Ask<bool>(answer => player.Backend.RequestToken(answer.Invoke)));
            Assert.True(player.Ask<bool>(answer => player.Backend.AskGateKeeper(answer.Invoke)));
            Assert.True(player.Ask<bool>(Core.Get<UserManager>()!.LoadOnlineUser));
            return player.Save();
        }

        // The balance rises from 100 to 150 between the first and second start, before the gift is
        // taken, and then stays, though the accounts are deleted after each round. The third round
        // takes the gift, and the fourth must not offer it again.
        foreach (var (coins, hasGift, takesIt) in new[] { (100, true, false), (150, true, false), (150, true, true), (150, false, false) })
        {
            using (var player = Start())
            {
                Assert.Equal((coins, hasGift), (player.User.Currency.Soft, player.Backend.Gift is not null));
                if (takesIt)
                {
                    player.Backend.TakeGift();
                }
            }

            Directory.Delete(Path.Combine(folder, "server"), recursive: true);
        }
    }

    [Fact]
    public void A_copied_profile_has_its_own_account_and_one_that_moved_or_is_an_old_backup_has_the_same()
    {
        var server = GameServer.StartAsync(new ServerOptions { Port = 0, DataFolder = NewFolder(), Linger = TimeSpan.Zero }).Result;
        var (original, copy, backup) = (NewFolder(), NewFolder(), NewFolder());
        string account;

        // The clock was once ahead, and the settings were the last to be saved then.
        using (var player = new PlayerRun(original, server: server.Url, clock: DateTime.UtcNow.AddYears(1)).Play(10))
        {
            player.User.Settings.SetMusicVolume(0.5f);
            player.Save();
        }

        // This clock is a year behind the one before, so if saves were ranked by date, the older
        // one would win and the 10 coins would be lost.
        using (var player = new PlayerRun(original, server: server.Url).Play(10))
        {
            // Copied before the server has heard of them.
            Earn(player, 10);
            account = player.Save().Backend.BackendId;
            player.CopyAsAfterCrash(copy);
            player.CopyAsAfterCrash(backup);
        }

        // Copy and original earn different amounts, so a mix-up of their accounts would show: on
        // the second day 210 coins against 1110.
        for (var day = 0; day < 2; day++)
        {
            using (var player = new PlayerRun(copy, server: server.Url))
            {
                Assert.Equal((110 + (100 * day), 1 + day), (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot)));
                Assert.NotEqual(account, player.Backend.BackendId);
                Earn(player, 100);
            }

            using (var player = new PlayerRun(original, server: server.Url))
            {
                Assert.Equal((110 + (1000 * day), 1 + day, account), (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot), player.Backend.BackendId));
                Earn(player, 1000);
                player.Play(10);
            }
        }

        var moved = Path.Combine(NewFolder(), "moved");
        foreach (var folder in new[] { original, backup })
        {
            Directory.Move(folder, moved);
            using (var player = new PlayerRun(moved, server: server.Url))
            {
                // The original has 110 and twice 1000. The backup stopped at 110 but shares the
                // account, so it must catch up to the same 2110. The original's last 5 are not in
                // it, as that run ends right after its save.
                Assert.Equal((2110, 3, account), (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot), player.Backend.BackendId));
                player.User.Currency.AddSoft(5);
                player.Save();
            }

            Directory.Move(moved, folder);
        }

        // It ended before the server had heard of the last coins, and is no old backup any more.
        using (var player = new PlayerRun(backup, server: server.Url))
        {
            Assert.Equal(2115, player.User.Currency.Soft);
        }

        server.DisposeAsync().AsTask().Wait();
    }

    [Fact]
    public void A_change_that_was_settled_at_the_login_is_never_sent_again_and_a_forgotten_session_is_opened_anew()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            // The server books the 30 coins but its answers are lost, so the crashed save cannot
            // know that they arrived. Booking them again would give 160.
            player.Server.Faults.LoseNextReplies("AddCurrency", 1000);
            player.User.Currency.AddSoft(30);
            crashed = player.Play(10).CopyAsAfterCrash(NewFolder());
        }

        using (var player = new PlayerRun(crashed).Save())
        {
            Execute(crashed, "DELETE FROM sessions");

            // More than the server remembers.
            for (var request = 0; request < 201; request++)
            {
                // Adding 0 leaves the balance alone, while the many request numbers push older
                // ones out of the server's memory. A late repeat of the 30 would then no longer be
                // recognised and would count twice.
                Assert.True(player.Ask<bool>(answer => player.Backend.AddSoftCurrency(answer.Invoke, 0, $"{request}")));
            }
        }

        using var last = new PlayerRun(crashed).Play(10);
        Assert.Equal("130/130", last.Coins);
    }

    private static void Execute(string folder, string sql)
    {
        // With pooling, the file could stay open after the connection is disposed and get in the
        // way of a test that deletes or replaces it.
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "server", "accounts.db")};Pooling=False");
        database.Open();
        using var command = new SqliteCommand(sql, database);
        command.ExecuteNonQuery();
    }

    private static void Earn(PlayerRun player, int coins)
    {
        player.User.Currency.AddSoft(coins);
        player.User.Items.AddItem(Carrot);
    }

    /// <summary>
    /// Needs at least one befriended horse, since ^1 throws on an empty list.
    /// </summary>
    private static (int Coins, int Carrots, string Horse) Owned(PlayerRun player) =>
        (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot), player.User.Horses.Befriended[^1].Name);
}
