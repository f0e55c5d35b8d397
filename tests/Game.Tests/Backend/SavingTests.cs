namespace Bramblemane.Game.Tests;

public class SavingTests : PlayerTests
{
    private static AssetDBEntryAsset Carrot => Assets.Get<AssetDBEntryAsset>("Carrot");

    [Fact]
    public void What_was_earned_and_spent_is_there_after_every_kind_of_end()
    {
        var folder = NewFolder();
        string crashed;
        using (var player = new PlayerRun(folder))
        {
            player.User.Currency.AddSoft(30);
            player.User.Currency.TakeSoft(5);
            player.User.Items.AddItem(Carrot, 3);
            player.User.Settings.SetMusicVolume(0.25f);
            crashed = player.Save().CopyAsAfterCrash(NewFolder());
            player.User.Currency.AddSoft(1);
        }

        using (var next = new PlayerRun(crashed))
        {
            Assert.Equal(("125/100", 3, 0.25f), (next.Coins, next.User.Items.NumberOfItem(Carrot), next.User.Settings.MusicVolume));
        }

        using (var next = new PlayerRun(folder))
        {
            Assert.Equal(("126/100", 3), (next.Coins, next.User.Items.NumberOfItem(Carrot)));
            next.Play(20);
        }

        using var last = new PlayerRun(folder);
        Assert.Equal(("126/126", 3), (last.Coins, last.User.Items.NumberOfItem(Carrot)));
        Assert.Equal(3, last.Backend.PlayerInventory.Single().RemainingUses);
    }

    [Fact]
    public void A_change_whose_acceptance_was_never_heard_counts_once()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            player.Server.Faults.LoseNextReplies("AddCurrency", 1000);
            player.Server.Faults.LoseNextReplies("AddItems", 1000);
            player.User.Currency.AddSoft(30);
            player.User.Items.AddItem(Carrot, 2);
            player.Play(10);
            player.User.Currency.AddSoft(4);
            crashed = player.Save().CopyAsAfterCrash(NewFolder());
        }

        using (var next = new PlayerRun(crashed))
        {
            Assert.Equal(("134/130", 2), (next.Coins, next.User.Items.NumberOfItem(Carrot)));
            next.Play(20);
        }

        using var last = new PlayerRun(crashed);
        Assert.Equal(("134/134", 2), (last.Coins, last.User.Items.NumberOfItem(Carrot)));
    }

    [Fact]
    public void Progress_made_after_the_clock_was_set_back_is_still_the_newer_one()
    {
        var folder = NewFolder();
        void Meet(string itemName, int year, bool isOffline)
        {
            using var player = new PlayerRun(folder, clock: new DateTime(year, 5, 1, 0, 0, 0, DateTimeKind.Utc));
            player.Server.Faults.IsOffline = isOffline;
            player.User.Items.AddItem(Assets.Get<AssetDBEntryAsset>(itemName));
            player.Play(8);
        }

        Meet("Carrot", 2026, isOffline: false);
        Meet("Beet", 2021, isOffline: true);

        using var last = new PlayerRun(folder);
        Assert.Equal(["Carrot", "Beet"], last.User.Items.AllUnlockedItems.Select(item => item.Name));
    }

    [Fact]
    public void An_old_record_that_was_sent_again_and_again_never_wins_over_a_newer_one()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            player.Server.Faults.LoseNextReplies("UpdatePlayerData", 8);
            player.User.IAP.AddPurchasedOffer("starter_lastgate");
            player.Play(10);
            player.Server.Faults.IsOffline = true;
            player.User.IAP.RemovePurchasedOffer("starter_lastgate");
            crashed = player.Save().CopyAsAfterCrash(NewFolder());
        }

        using var next = new PlayerRun(crashed);
        Assert.False(next.User.IAP.HasPurchasedOffer("starter_lastgate"));
        Assert.True(next.Backend.UserData["iap_1"].Value.Contains("starter_lastgate", StringComparison.Ordinal));
    }

    [Fact]
    public void A_reward_stays_on_the_screen_until_the_server_has_credited_it_once()
    {
        var hooves = "82827415-7f08-5fd9-af63-75b7761fc95e";
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            player.Server.Faults.LoseNextReplies("CollectRewardPackage", 1000);
            foreach (var level in new[] { 1, 2 })
            {
                player.User.RewardPackage.Collect(hooves, level);
            }

            player.User.Currency.UpdateSoft(200);
            player.User.Currency.UpdateHard(13);
            player.User.Items.UpdateItem(Carrot, 3);
            crashed = player.Play(1).CopyAsAfterCrash(NewFolder());
        }

        using (var next = new PlayerRun(crashed))
        {
            Assert.Equal(("200/140", 13, 3), (next.Coins, next.User.Currency.Hard, next.User.Items.NumberOfItem(Carrot)));
            next.Play(10);
            Assert.Empty(next.User.RewardPackage.Pending());
        }

        using var last = new PlayerRun(crashed);
        Assert.Equal(("200/200", 13, 3), (last.Coins, last.User.Currency.Hard, last.User.Items.NumberOfItem(Carrot)));
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("one bit turned")]
    [InlineData("empty")]
    [InlineData("gone")]
    public void A_damaged_save_gives_way_to_the_one_before_it(string damage)
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            player.User.Settings.SetMusicVolume(0.5f);
            player.Save();
            player.User.Settings.SetSoundsVolume(0.75f);
            player.Save();
        }

        var file = Path.Combine(folder, "KT_SAVE_C3E71_user_local_2.sav");
        var text = File.ReadAllText(file);
        switch (damage)
        {
            case "cut short":
                File.WriteAllText(file, text[..(text.Length / 2)]);
                break;
            case "one bit turned":
                File.WriteAllText(file, text[..100] + (char)(text[100] ^ 1) + text[101..]);
                break;
            case "empty":
                File.WriteAllText(file, "");
                break;
            default:
                File.Delete(file);
                break;
        }

        using var next = new PlayerRun(folder);
        Assert.Equal((damage, 0.5f), (damage, next.User.Settings.MusicVolume));
        Assert.Equal(damage is "gone" ? 0 : 1, Directory.Exists(Path.Combine(folder, "damaged")) ? Directory.GetFiles(Path.Combine(folder, "damaged")).Length : 0);
    }

    [Fact]
    public void Play_goes_on_while_nothing_can_be_written_and_is_saved_when_it_can()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            var obstacle = Directory.CreateDirectory(Path.Combine(player.Save().Folder, "KT_SAVE_C3E71_user_vctrans_2.sav.new"));

            player.User.Currency.AddSoft(7);
            player.Play(8);
            Assert.Equal((true, false), (player.Storage.HasTrouble, player.Storage.IsSaved));

            obstacle.Delete();
            player.Play(8);
            Assert.Equal((false, true), (player.Storage.HasTrouble, player.Storage.IsSaved));
        }

        using var next = new PlayerRun(folder);
        Assert.Equal(107, next.User.Currency.Soft);
    }
}
