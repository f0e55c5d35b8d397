/*
 * Plays the game, ends it normally or as if by a crash, starts it again and compares what the
 * player, the account and the disk then hold. A PlayerRun starts the game on a folder; another on
 * that folder, or on a copy from CopyAsAfterCrash, is the next start. One run has to end before
 * the next begins on the same folder, because a profile in use is refused. Coins shows the local
 * amount before the account's, and both begin at 100, so "125/100" means 25 coins not yet
 * credited. Server.Faults makes calls fail, lose their replies or get a given answer, while the
 * later tests obstruct the files themselves.
 */
using System.Runtime.ExceptionServices;
using System.Text;

namespace Bramblemane.Game.Tests;

public class SavingTests : PlayerTests
{
    /// <summary>
    /// Id of a reward package. The expected totals rest on its first level being worth 40 coins and
    /// 3 carrots and its second another 60 coins.
    /// </summary>
    private const string Hooves = "82827415-7f08-5fd9-af63-75b7761fc95e";
    /// <summary>
    /// This file and NewestFile can stand in for each other: the last change survives damage to
    /// either one, but with both damaged the game falls back to an earlier save.
    /// </summary>
    private const string LocalFile = "KT_SAVE_C3E71_user_local_2.sav";
    private const string NewestFile = "KT_SAVE_C3E71_newest.sav";

    /// <summary>
    /// A property and not a field, so that the lookup happens at each use, while a game is running,
    /// and not when the test class is created.
    /// </summary>
    private static AssetDBEntryAsset Carrot => Assets.Get<AssetDBEntryAsset>("Carrot");

    [Fact]
    public void A_second_name_chosen_without_a_connection_is_the_one_that_stays()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            player.User.Profile.SetName(1, 1, 1);
            // The second of play comes before FailNext is armed, so the first name reaches the
            // server and the failure hits the second name.
            player.Play(1).Server.Faults.FailNext("UpdateDisplayName");
            player.User.Profile.SetName(2, 2, 2);
            player.Play(1).Save();
        }

        foreach (var onServer in (string[])["1 1 1", "2 2 2"])
        {
            // The run ends with each pass of the loop. The first start still finds "1 1 1" in the
            // account although index 2 is kept locally, and has to send the name again; the second
            // start then finds "2 2 2".
            using var next = new PlayerRun(folder).Play(1).Save();
            Assert.Equal((2, onServer), (next.User.Profile.FirstNameIndex, next.Backend.PlayerProfile.DisplayName));
        }
    }

    [Theory]
    [InlineData("""{"rewardedHarmonyLevels":[null]}""")]
    [InlineData("""{"quests":["gone"],"questNumbers":[]}""")]
    [InlineData("""{"quests":[],"questNumbers":["left over", null]}""")]
    public void A_damaged_list_of_rewards_neither_stops_the_start_nor_the_next_reward(string record)
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            // Goes straight into the account, past the game's own models, so that the next start
            // has to read it. The cases are a null level, a quest without its number, and numbers
            // without a quest.
            var records = new Dictionary<string, string> { ["rewardpackage_1"] = record };
            player.Save().Ask<bool>(answer => player.Backend.UpdatePlayerData((success, _) => answer(success), records, 999));
        }

        using var next = new PlayerRun(folder);
        var quest = Assets.Get<Quest2Asset>("Pedlar's Map");
        next.User.RewardPackage.Collect(quest);
        // Looks at the last entry only, since remains of the damaged record may stand before it.
        Assert.Equal($"qr_{quest.Id}", next.User.RewardPackage.Pending()[^1].BundleId);
        // A number of 32 characters shows that the new quest was not paired with the null or the 9
        // characters of "left over" from the record.
        Assert.Equal(32, next.User.RewardPackage.Pending()[^1].RequestNumber.Length);
    }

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
            // The copy is taken while the game still runs, so nothing that happens on closing gets
            // into it. The coin added afterwards tells the two ends apart: 100 + 30 - 5 = 125 in
            // the copy, 126 in the folder that was closed normally.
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
            // Long enough for the changes kept on disk to be sent. The next start reads the
            // account afresh and must find 126 there, not only in the local save.
            next.Play(20);
        }

        using var last = new PlayerRun(folder);
        Assert.Equal(("126/126", 3), (last.Coins, last.User.Items.NumberOfItem(Carrot)));
        Assert.Equal(3, last.Backend.PlayerInventory.Single().RemainingUses);
    }

    [Fact]
    public void The_server_knows_every_item_of_the_game()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            foreach (var item in Assets.AllOf<AssetDBEntryAsset>())
            {
                // Adds to the account as well as locally; an id that the server does not know
                // would be missing from the inventory that the next start fetches.
                player.User.Items.AddItem(item.Id, 1, syncWithBackend: true);
            }

            player.Play(5);
        }

        using var next = new PlayerRun(folder);
        Assert.Empty(Assets.AllOf<AssetDBEntryAsset>().Where(item => !next.Backend.PlayerInventory.Any(held => held.ItemId == item.Id)).ToArray());
    }

    [Fact]
    public void A_change_whose_acceptance_was_never_heard_counts_once()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            // The server carries out these calls but the game hears no answer, so it has to repeat
            // them. 1000 is more than ten seconds of play use up.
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
            // The account has the 30 coins once, however often they were sent: counted twice they
            // would make 160. The later 4 are only in the local save, hence 134 against 130.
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
        // One whole run of the game in the given year that meets one animal or plant by name. The
        // connection is cut only after the constructor has logged the player in, so an offline run
        // still begins with a loaded user.
        void Meet(string itemName, int year, bool isOffline)
        {
            using var player = new PlayerRun(folder, clock: new DateTime(year, 5, 1, 0, 0, 0, DateTimeKind.Utc));
            player.Server.Faults.IsOffline = isOffline;
            player.User.Items.AddItem(Assets.Get<AssetDBEntryAsset>(itemName));
            player.Play(8);
        }

        Meet("Carrot", 2026, isOffline: false);
        // The local save of this run carries a date five years before the account's record. Judged
        // by the clock alone, the account would win and Beet would be lost.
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
            // The record with the offer arrives, but its replies are lost, so the game goes on
            // sending it. The removal below happens offline and exists only on disk when the crash
            // comes.
            player.Server.Faults.LoseNextReplies("UpdatePlayerData", 8);
            player.User.IAP.AddPurchasedOffer("starter_lastgate");
            player.Play(10);
            player.Server.Faults.IsOffline = true;
            player.User.IAP.RemovePurchasedOffer("starter_lastgate");
            crashed = player.Save().CopyAsAfterCrash(NewFolder());
        }

        using var next = new PlayerRun(crashed);
        Assert.False(next.User.IAP.HasPurchasedOffer("starter_lastgate"));
        // Proves that the account really still held the old record at this start, so that the
        // check above passes because the local one won and not because there was nothing to choose
        // from.
        Assert.True(next.Backend.UserData["iap_1"].Value.Contains("starter_lastgate", StringComparison.Ordinal));
    }

    [Fact]
    public void A_reward_stays_on_the_screen_until_the_server_has_credited_it_once()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            player.Server.Faults.LoseNextReplies("CollectRewardPackage", 1000);
            foreach (var level in new[] { 1, 2 })
            {
                player.User.RewardPackage.Collect(Hooves, level);
            }

            // These set totals and do not add: 100 coins and the 40 and 60 of the two levels make
            // 200. The game shows the rewards as received while the server's answers are still
            // missing.
            player.User.Currency.UpdateSoft(200);
            player.User.Currency.UpdateHard(13);
            player.User.Items.UpdateItem(Carrot, 3);
            crashed = player.Play(1).CopyAsAfterCrash(NewFolder());
        }

        using (var next = new PlayerRun(crashed))
        {
            // The first package was credited although its reply was lost, 100 + 40 = 140, and the
            // second was not. The local 200 must neither drop to the account's amount nor grow
            // when the packages are sent again.
            Assert.Equal(("200/140", 13, 3), (next.Coins, next.User.Currency.Hard, next.User.Items.NumberOfItem(Carrot)));
            next.Play(10);
            Assert.Empty(next.User.RewardPackage.Pending());
        }

        using var last = new PlayerRun(crashed);
        Assert.Equal(("200/200", 13, 3), (last.Coins, last.User.Currency.Hard, last.User.Items.NumberOfItem(Carrot)));
    }

    [Fact]
    public void A_reward_that_was_spent_before_the_server_credited_it_stays_spent()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            // Here the calls fail outright, so the account gets nothing in this run, unlike with a
            // lost reply.
            player.Server.Faults.FailNext("CollectRewardPackage", 1000);
            player.User.RewardPackage.Collect(Hooves, 1);
            player.User.Currency.UpdateSoft(140);
            player.User.Items.UpdateItem(Carrot, 3);
            // More than the 100 coins that the account holds without the reward. Locally 140 - 130
            // leaves 10 coins, and 3 - 2 leaves one carrot.
            player.User.Currency.TakeSoft(130);
            player.User.Items.TakeItem(Carrot, 2);
            player.Play(10);
        }

        using (var next = new PlayerRun(folder))
        {
            Assert.Equal((10, 1), (next.User.Currency.Soft, next.User.Items.NumberOfItem(Carrot)));
            next.Play(10);
        }

        using var last = new PlayerRun(folder);
        // Credit and spending have both arrived by now: 100 + 40 - 130 = 10. A late credit that
        // simply set the totals again would bring back 140 coins and 3 carrots.
        Assert.Equal(("10/10", 1), (last.Coins, last.User.Items.NumberOfItem(Carrot)));
    }

    [Fact]
    public void A_burst_of_coins_is_sent_as_one_after_a_pause_and_again_when_it_was_refused()
    {
        using var player = new PlayerRun(NewFolder());
        // Reads the list of calls anew each time it is asked, so it can be used both before and
        // after the sending.
        string[] Sent() => [.. player.Server.Faults.Calls.Where(call => call.StartsWith("AddCurrency", StringComparison.Ordinal))];
        player.Server.Faults.AnswerNext("AddCurrency", """{"error_code": 7}""");
        // Ten pickups of 2 coins within one second of play, to be gathered into a single call of
        // 20.
        for (var coin = 0; coin < 10; coin++)
        {
            player.User.Currency.PickupSoft(2);
            player.Play(0.1f);
        }

        player.Play(2.5f);
        Assert.Empty(Sent());
        // In these two seconds the 20 are sent and refused. Only then are 30 coins spent, so the
        // repeated call keeps its amount of 20 and the spending follows as -30; the two are not
        // merged into -10.
        player.Play(2).User.Currency.TakeSoft(30);
        player.Play(20);

        Assert.Equal(["""AddCurrency {"amount":20}""", """AddCurrency {"amount":20}""", """AddCurrency {"amount":-30}"""], Sent());
    }

    [Fact]
    public void A_reset_asked_for_by_the_server_clears_this_device_and_keeps_the_account()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            player.User.Settings.SetMusicVolume(0.5f);
            player.User.IAP.AddPurchasedOffer("starter_lastgate");
            // Gives the offer time to reach the account, the only place it can come back from
            // after the reset.
            player.Play(2);
        }

        // Without loading, so that the answer of the gate keeper can be prepared first. The steps
        // below then keep the order of login, gate keeper, user: the reset has to be known before
        // the user is loaded.
        using var next = new PlayerRun(folder, load: false);
        next.Server.Faults.AnswerNext("GateKeeper", """{"reset_save": true}""");
        next.Ask<bool>(answer => next.Backend.RequestToken(answer.Invoke));
        next.Ask<bool>(answer => next.Backend.AskGateKeeper(answer.Invoke));
        next.Ask<bool>(Core.Get<UserManager>()!.LoadOnlineUser);

        // The volume is back at 1 and no longer 0.5, while the offer has come back from the
        // account.
        Assert.Equal((1, true), (next.User.Settings.MusicVolume, next.User.IAP.HasPurchasedOffer("starter_lastgate")));
    }

    [Fact]
    public void A_save_holds_the_models_as_they_were_when_it_began()
    {
        using var run = GameRun.OfEmptyScene();
        var models = new UserDataFileObjectStorage();
        var group = new MonitorUserDataFileObjectStorage(models);
        // References to the live collections, so that the changes below alter the very objects
        // that are being saved.
        var (horses, flags, timers) = (models.HorsesModel.Horses, models.StorageModel.Storage.bools, models.StorageModel.Storage.timers);
        // The order matters, as each change builds on the state that earlier ones left: horses[1]
        // needs both horses, and the first spawner must exist before its pair is set to null.
        Action[] changes =
        [
            () => horses.AddRange(new() { Name = "Ada" }, new() { Name = "Bo", LastTimeEmoteFriendshipped = { [1] = 5 } }),
            () => (flags["gate"], flags["kettle"], timers["tea"]) = (true, false, new Timer()),
            () => (flags["gate"], horses[1].LastTimeEmoteFriendshipped[1], horses[0].HorseModel) = (false, 6, new("cob", new("01", "10"), "")),
            () => timers["tea"].Pause(),
            () => horses.RemoveAt(0),
            () => flags.Remove("kettle"),
            () => models.SpawnsModel.AnimalSpawners.Add(new() { dnaPair = new("1", "0") }),
            () => models.SpawnsModel.AnimalSpawners[0].dnaPair = null,
            () => models.TimedEventsModel.timedEvents.Add(new() { dataArray = ["foal", "2"] }),
            () => models.TimedEventsModel.timedEvents[0].dataArray = ["grown"],
            () => horses.Clear(),
        ];
        foreach (var change in changes)
        {
            var before = ModelJson.Write(models);
            // Marks all models and not just the changed one, because the save is read into empty
            // models and compared as a whole.
            group.MarkAll();
            group.Serialize();
            // Falls between Serialize and BuildAndGet: whatever the second step still read from
            // the live models would show up as a difference from the text taken before.
            change();

            var read = new UserDataFileObjectStorage();
            Assert.True(StorageManager.LoadFromMemory(group.BuildAndGet(), new MonitorUserDataFileObjectStorage(read), validateVersion: false));
            group.Unlock();
            Assert.Equal(before, ModelJson.Write(read));
        }
    }

    [Fact]
    public void No_cut_and_no_turned_bit_passes_for_a_save()
    {
        var text = SaveText.Join([.. new[] { "__DV", "7", "settings_1", """{"Name":"??>>é"}""" }.Select(field => SaveText.Encode(Encoding.UTF8.GetBytes(field)))]);
        // In this sample "??>" becomes "Pz8-", where ordinary Base64 would write "Pz8+". The
        // comparison pins down that alphabet and the commas between the fields.
        Assert.StartsWith("X19EVg==,Nw==,c2V0dGluZ3NfMQ==,eyJOYW1lIjoiPz8-PsOpIn0=,", Encoding.ASCII.GetString(text), StringComparison.Ordinal);
        Assert.True(SaveText.TryDecodeJson(text, out _));

        // Takes each length short of the whole, beginning with the empty text, and each byte with
        // its lowest bit turned. At place 0, for example, the first X becomes Y.
        for (var place = 0; place < text.Length; place++)
        {
            Assert.False(SaveText.TryDecodeJson(text.AsSpan(0, place), out _));
            Assert.False(SaveText.TryDecodeJson([.. text[..place], (byte)(text[place] ^ 1), .. text[(place + 1)..]], out _));
        }
    }

    [Theory]
    [InlineData("cut short", 0.75f, LocalFile)]
    [InlineData("one bit turned", 0.75f, LocalFile)]
    [InlineData("empty", 0.75f, LocalFile)]
    [InlineData("gone", 0.75f, LocalFile)]
    [InlineData("cut short", 0.75f, NewestFile)]
    [InlineData("one bit turned", 0.75f, "device-key")]
    [InlineData("one bit turned", 1, LocalFile, NewestFile)]
    public void A_damaged_file_is_put_aside_and_the_best_copy_takes_its_place(string damage, float lastChange, params string[] names)
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            // Two separate saves, so that an earlier state exists with the music at 0.5 and the
            // sounds still at 1. That is the state expected when both newer files are damaged.
            player.User.Settings.SetMusicVolume(0.5f);
            player.Save();
            player.User.Settings.SetSoundsVolume(0.75f);
            player.Save();
        }

        foreach (var file in names.Select(name => Path.Combine(folder, name)))
        {
            var text = File.ReadAllText(file);
            File.Delete(file);
            if (damage != "gone")
            {
                File.WriteAllText(file, damage switch
                {
                    "cut short" => text[..(text.Length / 2)],
                    "one bit turned" => text[..50] + (char)(text[50] ^ 1) + text[51..],
                    _ => "",
                });
            }
        }

        using var next = new PlayerRun(folder);
        // The account must also be the same one: a damaged device key may not lead to a newly
        // created player.
        Assert.Equal((0.5f, lastChange, false), (next.User.Settings.MusicVolume, next.User.Settings.SoundsVolume, next.Backend.IsNewlyCreated));
        // A missing file leaves nothing to put aside. CreateDirectory also returns a folder that
        // exists, so the count works whether or not the game made one.
        Assert.Equal(damage is "gone" ? 0 : names.Length, Directory.CreateDirectory(Path.Combine(folder, "damaged")).GetFiles().Length);
    }

    [Fact]
    public void A_start_on_a_profile_that_is_in_use_or_closed_is_refused_before_it_touches_anything()
    {
        var folder = NewFolder();
        var inUse = Path.Combine(folder, "in-use");
        using var firstGame = new FileStream(inUse, FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        var closedLock = NewFolder();
        // A directory in the place of the lock file, which therefore cannot be opened as a file.
        Directory.CreateDirectory(Path.Combine(closedLock, "in-use"));

        // In the third case the profile would lie below a file, so its folder cannot be made.
        // CanWrite tells this apart from the other two, where only the lock is out of reach.
        foreach (var (profile, canWrite) in new[] { (folder, true), (closedLock, true), (Path.Combine(inUse, "inside a file"), false) })
        {
            Assert.Null(GameHost.Start(new BramblemaneGame(), new RunOptions { ProfileFolder = profile, IsHeadless = true }));
            Assert.Equal(canWrite, Profile.CanWrite(profile));
        }

        // The one entry is the lock file made above; the refused start has added nothing beside
        // it.
        Assert.Single(Directory.GetFileSystemEntries(folder));
    }

    [Fact]
    public void A_backup_that_holds_every_file_for_a_moment_costs_nothing()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            Preferences.Set("kept", 1);
            player.User.Currency.AddSoft(7);
            player.Save();
        }

        // Each comes free once the game was refused it. "starts" is the harness's own.
        var held = Directory.GetFiles(folder).Where(file => !file.EndsWith("starts", StringComparison.Ordinal))
            .Select(file => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None)).ToList();
        // Runs when an exception is thrown, before the game can catch it. The quotation marks keep
        // one path from matching as part of a longer one, and exceptions that name no held file
        // are ignored.
        void LetGo(object? sender, FirstChanceExceptionEventArgs refused) =>
            held.Find(file => refused.Exception.Message.Contains($"'{file.Name}'", StringComparison.Ordinal))?.Dispose();

        AppDomain.CurrentDomain.FirstChanceException += LetGo;
        using var next = new PlayerRun(folder);
        // The event belongs to the whole process, so the handler has to go before other code
        // throws.
        AppDomain.CurrentDomain.FirstChanceException -= LetGo;
        // A stream that can no longer be read was closed by the handler, so the game did run into
        // each held file.
        Assert.All(held, file => Assert.False(file.CanRead));
        Assert.Equal((1, 107), (Preferences.GetInt("kept"), next.User.Currency.Soft));
    }

    [Fact]
    public void Settings_that_are_held_all_through_the_start_join_those_set_since()
    {
        var folder = NewFolder();
        using (new PlayerRun(folder))
        {
            Preferences.Set("kept", 1);
            Preferences.Set("changed", 1);
        }

        var held = new FileStream(Path.Combine(folder, "preferences.json"), FileMode.Open, FileAccess.Read, FileShare.None);
        using (new PlayerRun(folder))
        {
            Preferences.Set("changed", 2);
            // The file is still held here, so this write cannot succeed. It must neither lose the
            // new value nor later replace the file without "kept"; once the file is free, both
            // values have to be there.
            Preferences.Flush();
            held.Dispose();
            Assert.Equal((1, 2), (Preferences.GetInt("kept"), Preferences.GetInt("changed")));
        }

        using var next = new PlayerRun(folder);
        Assert.Equal((1, 2), (Preferences.GetInt("kept"), Preferences.GetInt("changed")));
    }

    [Fact]
    public void A_crash_loses_nothing_that_the_disk_has_not_confirmed_yet()
    {
        string crashed;
        using (var player = new PlayerRun(NewFolder()))
        {
            // A directory of this name blocks the file that the game would write there. It is made
            // after a complete save, so only the later changes are affected.
            Directory.CreateDirectory(Path.Combine(player.Save().Folder, "saves.commit.new"));
            player.User.Currency.AddSoft(7);
            player.Play(0.5f).User.Items.AddItem(Carrot);
            crashed = player.Play(8).CopyAsAfterCrash(NewFolder());
        }

        using var next = new PlayerRun(crashed);
        // The empty directory is not in the copy, which takes files only, so this start is
        // unhindered. The account still has 100 although more than eight seconds were played: the
        // coins were not sent before the disk had them.
        Assert.Equal(("107/100", 1), (next.Coins, next.User.Items.NumberOfItem(Carrot)));
    }

    [Fact]
    public void Play_goes_on_while_nothing_can_be_written_and_is_saved_when_it_can()
    {
        var folder = NewFolder();
        // Directories in the place of files that the game wants to write. These three do not keep
        // the Save below from finishing; the obstacle made after it does.
        Directory.CreateDirectory(Path.Combine(folder, "logs", "game.log"));
        Directory.CreateDirectory(Path.Combine(folder, "preferences.json.new"));
        Directory.CreateDirectory(Path.Combine(folder, NewestFile + ".new"));
        using (var player = new PlayerRun(folder))
        {
            var obstacle = Directory.CreateDirectory(Path.Combine(player.Save().Folder, "KT_SAVE_C3E71_user_vctrans_2.sav.new"));

            player.User.Currency.AddSoft(7);
            player.Play(8);
            Assert.Equal((true, false), (player.Storage.HasTrouble, player.Storage.IsSaved));

            // Works only while the directory is empty. The game has to try again by itself, as
            // nothing else is changed before the next check.
            obstacle.Delete();
            player.Play(8);
            Assert.Equal((false, true), (player.Storage.HasTrouble, player.Storage.IsSaved));
        }

        using var next = new PlayerRun(folder);
        Assert.Equal(107, next.User.Currency.Soft);
    }
}
