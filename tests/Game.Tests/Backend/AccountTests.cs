using Bramblemane.Protocol;
using Bramblemane.Server;
using Microsoft.Data.Sqlite;

namespace Bramblemane.Game.Tests;

#pragma warning disable xUnit1031 // A run has one thread, so its tests wait for the server instead of awaiting it.

public sealed class AccountTests : PlayerTests
{
    private static AssetDBEntryAsset Carrot => Assets.Get<AssetDBEntryAsset>("Carrot");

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
            killed = atHome.Save().CopyAsAfterCrash(NewFolder());
        }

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
        Assert.Empty(server.Faults.Calls.Select(call => call.Split(' ')[0]).Except(told));
        server.DisposeAsync().AsTask().Wait();

        using (var atHome = new PlayerRun(killed))
        {
            Assert.Equal((383, 2, "Ada"), Owned(atHome));
            atHome.Play(10);
        }

        using var last = new PlayerRun(killed);
        Assert.Equal("383/383", last.Coins);
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("gone")]
    public void A_save_gives_the_account_back_what_the_server_has_lost(string accounts)
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            player.User.Currency.AddSoft(5);
            player.Play(10);
        }

        using (var player = new PlayerRun(folder))
        {
            Earn(player, 20);
            Assert.True(player.Ask<bool>(answer => player.Backend.CollectKOVAAdCurrency((success, _, _) => answer(success))));
            player.Play(10).Server.Faults.IsOffline = true;
            Earn(player, 7);
        }

        var database = Path.Combine(folder, "server", "accounts.db");
        if (accounts == "damaged")
        {
            File.WriteAllText(database, "no accounts");
        }
        else
        {
            Directory.Delete(Path.GetDirectoryName(database)!, recursive: true);
        }

        int gems;
        using (var player = new PlayerRun(folder))
        {
            gems = player.User.Currency.Hard;
            Assert.Equal(("132/132", 2, true), (player.Coins, player.User.Items.NumberOfItem(Carrot), player.Backend.HasCollectedKOVAAdCurrency));
            Earn(player, 1);
            player.Play(10);
        }

        using var last = new PlayerRun(folder);
        Assert.Equal(("133/133", 3, gems), (last.Coins, last.User.Items.NumberOfItem(Carrot), last.User.Currency.Hard));
    }

    [Fact]
    public void A_change_that_was_settled_at_the_login_is_never_sent_again_and_a_forgotten_session_is_opened_anew()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            player.Server.Faults.LoseNextReplies("AddCurrency", 1000);
            player.User.Currency.AddSoft(30);
            crashed = player.Play(10).CopyAsAfterCrash(NewFolder());
        }

        using (var player = new PlayerRun(crashed).Save())
        {
            using (var database = new SqliteConnection($"Data Source={Path.Combine(crashed, "server", "accounts.db")};Pooling=False"))
            {
                database.Open();
                using var command = database.CreateCommand();
                command.CommandText = "DELETE FROM sessions";
                command.ExecuteNonQuery();
            }

            // More than the server remembers.
            for (var request = 0; request < 201; request++)
            {
                Assert.True(player.Ask<bool>(answer => player.Backend.AddSoftCurrency(answer.Invoke, 0, $"{request}")));
            }
        }

        using var last = new PlayerRun(crashed).Play(10);
        Assert.Equal("130/130", last.Coins);
    }

    private static void Earn(PlayerRun player, int coins)
    {
        player.User.Currency.AddSoft(coins);
        player.User.Items.AddItem(Carrot);
    }

    private static (int Coins, int Carrots, string Horse) Owned(PlayerRun player) =>
        (player.User.Currency.Soft, player.User.Items.NumberOfItem(Carrot), player.User.Horses.Befriended[^1].Name);
}
