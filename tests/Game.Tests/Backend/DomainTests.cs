/*
 * Tests the controllers that each look after one part of a player's data, mostly built by hand
 * from a model and a DataMonitor. A controller may repair its model while it is constructed; later
 * its methods change the model and mark the monitor, which tells whether there is something to
 * save or upload. Some tests hand in damaged or outdated models and read back what is left, others
 * call methods and look at the monitor, the events or ToSend. Every test opens a run first, even
 * where the run is not used again.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The small domains: money, bag, settings, play time and what the store remembers.</summary>
public class DomainTests : PlayerTests
{
    private static AssetDBEntryAsset Carrot => Assets.Get<AssetDBEntryAsset>("Carrot");

    [Theory]
    [InlineData(1, false)]
    [InlineData(0, true)]
    public void A_saved_quest_that_lost_a_task_goes_on_with_those_still_open_and_is_finished_without_any(int stillOpen, bool isFinished)
    {
        using var player = new PlayerRun(NewFolder());
        var quest = Assets.AllOf<Quest2Asset>().First(quest => quest is { Type: QuestType.MainQuest, Tasks.Count: > 1 });
        var open = quest.Tasks.TakeLast(stillOpen).Select(task => task.Id).ToList();
        // "gone" is the id of no task. The constructor must strike it from this very entry, which
        // is read again below; with no other task left, the quest counts as finished.
        var entry = new Quests2Model.QuestEntry { Id = quest.Id, State = Quests2Model.QuestState.Active, Version = -1, UnfinishedTasks = [.. open, "gone"] };
        var quests = new Quests2Controller(new() { Quests = [entry] }, new DataMonitor("quests"));
        Assert.Equal(open, entry.UnfinishedTasks);
        Assert.Equal(isFinished, quests.IsQuestFinished(quest));
    }

    [Fact]
    public void Animals_whose_breed_was_withdrawn_stay_as_ones_of_the_first_breed()
    {
        using var player = new PlayerRun(NewFolder());
        var (herd, pets) = (Core.Get<HorseManager>()!, Core.Get<CompanionManager>()!);
        var horses = new HorsesController(new() { Horses = [new() { HorseModel = new("gone", new HorseDNAPair("1", "0"), "skill") }] }, new DataMonitor("horses"));
        var companions = new CompanionsController(new() { Companions = [new() { CompanionModel = new("gone", "skill") }] }, new DataMonitor("companions"));
        // An id that no breed has leads to Breeds[0], so the order of the breeds decides what such
        // an animal becomes.
        Assert.Equal(
            (herd.Breeds[0], pets.Breeds[0]),
            (herd.GenerateHorseDataInstance(horses.Befriended[0]).Breed, pets.GenerateDataInstance(companions.Befriended[0]).Breed));
    }

    /// <summary>
    /// The rows run in order on shared controllers, so an offer must be timed before it is
    /// prolonged or ended. First and Again tell whether a call and its repeat mark the monitor.
    /// UpdateHard marks even an unchanged 0, while a volume of 1.5 is cut to the loudest, which is
    /// already set. Time counts in whole days: the last tick of day 1 is new after day 0, the next
    /// tick starts day 2, and going back to day 1 changes nothing.
    /// </summary>
    [Fact]
    public void Only_what_changes_something_is_marked_to_be_saved()
    {
        using var player = new PlayerRun(NewFolder());
        var monitor = new DataMonitor("test");
        var (currency, settings) = (new VirtualCurrencyController(new(), monitor), new SettingsController(new(), monitor));
        var (offers, seen, shelves) = (new IAPController(new(), monitor), new IAPLocalController(new(), monitor), new VendorItemsController(new(), monitor));
        var (tasks, rewards) = (new SubscriptionController(new(), monitor), new RewardPackageController(new(), monitor));
        var time = new TimeController(new(), monitor);
        (string What, Action Do, bool First, bool Again)[] cases =
        [
            ("no coins", () => currency.AddSoft(-5), false, false),
            ("gems from the server", () => currency.UpdateHard(0), true, true),
            ("volume beyond the loudest", () => settings.SetMusicVolume(1.5f), false, false),
            ("volume", () => settings.SetMusicVolume(0.5f), true, false),
            ("offer bought", () => offers.AddPurchasedOffer("feed"), true, false),
            ("offer timed", () => offers.AddTimedOffer("feed", 100), true, false),
            ("offer prolonged", () => offers.AddTimedOffer("feed", 200), true, false),
            ("offer ended", () => offers.RemoveTimedOffer("feed"), true, false),
            ("offer seen", () => seen.AddSeenId("feed"), true, false),
            ("item seen", () => shelves.AddSeenItem(Carrot), true, false),
            ("task done", () => tasks.SetAPTaskState("ride", APTaskState.Collect), true, false),
            ("task forgotten", () => tasks.ResetAPTask("ride"), true, false),
            ("level reached", () => rewards.Collect("hooves", 1), true, false),
            ("last tick of a day", () => time.EvaluateNewDay((2 * TimeSpan.TicksPerDay) - 1), true, false),
            ("midnight", () => time.EvaluateNewDay(2 * TimeSpan.TicksPerDay), true, false),
            ("clock set back", () => time.EvaluateNewDay(TimeSpan.TicksPerDay), false, false),
        ];
        bool Marks(Action change)
        {
            // Without this, the mark left by an earlier row would make a call that changes nothing
            // look like a change.
            monitor.ClearChanged();
            change();
            return monitor.IsChanged;
        }

        // Runs left to right, so the first Marks is the first call and the second its repeat. The
        // name stands on both sides to show which row failed.
        Assert.All(cases, row => Assert.Equal((row.What, row.First, row.Again), (row.What, Marks(row.Do), Marks(row.Do))));
    }

    [Fact]
    public void Lists_that_belong_together_and_differ_in_length_cost_their_odd_entries_only()
    {
        using var run = GameRun.OfEmptyScene();
        var (offersMonitor, tasksMonitor) = (new DataMonitor("offers"), new DataMonitor("tasks"));

        // "lamps" has no date, and the tasks below have one state too many. Complete pairs stay,
        // the rest is dropped, and both monitors must then ask for an upload of the repaired
        // lists.
        var offers = new IAPController(new() { IAPTimedOffers = { OfferIds = ["feed", "lamps"], ExpirationDates = [7] } }, offersMonitor);
        var tasks = new SubscriptionController(new() { APTasks = { QuestIds = ["ride"], TaskStates = [APTaskState.Collect, APTaskState.Collect] } }, tasksMonitor);

        Assert.Equal((true, 7, false), (offers.TryGetTimedOfferEndTime("feed", out var end), end, offers.TryGetTimedOfferEndTime("lamps", out _)));
        Assert.Equal(["ride"], tasks.GetReadyToCollectTasks());
        Assert.True(offersMonitor.DoUpload && tasksMonitor.DoUpload);
    }

    [Fact]
    public void An_item_is_new_once_and_the_server_hears_only_what_it_has_not_done_itself()
    {
        using var player = new PlayerRun(NewFolder());
        var model = new ItemsModel();
        var items = new ItemsController(model, new(), new("counts"), new("seen"));
        var hay = Assets.Get<AssetDBEntryAsset>("Meadow hay");
        var firsts = new List<bool>();
        void Note(Player.PickedUpItemEvent raised) => firsts.Add(raised.FirstTimePickedUp);
        EventManager<Player.PickedUpItemEvent>.Subscribe(Note);

        items.PickupItem(Carrot);
        Assert.Equal([Carrot], items.NewSeenItems);
        items.ClearNewSeenItem(Carrot);
        items.PickupItem(Carrot, 2);
        // Stands for a change the server made itself: the bag goes from 1 + 2 to 7, but no event
        // is raised and the count to send stays at 3.
        items.UpdateItem(Carrot, 4);
        EventManager<Player.PickedUpItemEvent>.Unsubscribe(Note);
        Assert.Equal([true, false], firsts);
        Assert.Equal((7, 3, false), (items.NumberOfItem(Carrot), model.ToSend.Single().Count, items.HasNewSeenItems));

        items.UpdateItem(hay, 1);
        // The order matters: asking for 8 of 7 carrots is refused and takes nothing, so the 7 can
        // still go. Five hay are granted out of one, and the hay stays in the bag.
        Assert.Equal((false, true, true), (items.TakeItem(Carrot, 8), items.TakeItem(Carrot, 7), items.TakeItem(hay, 5)));
        Assert.Equal([hay], items.UniqueItems);
        // 3 unsent less 7 taken make -4 in a single entry; the hay adds none.
        Assert.Equal(-4, model.ToSend.Single().Count);
    }

    [Fact]
    public void Seen_items_of_the_older_form_are_taken_over_and_unknown_ones_dropped()
    {
        using var player = new PlayerRun(NewFolder());
        var beet = Assets.Get<AssetDBEntryAsset>("Beet");

        // The carrot is in both lists and ends as NewSeen, the beet in SeenItems alone and ends as
        // Seen. "moon" is no known asset, so its count of 1 is dropped too.
        var items = new ItemsController(
            new() { Items = [new() { Id = "moon", Count = 1 }] }, new() { SeenItems = [Carrot.Id, beet.Id, "moon"], NewSeenItems = [Carrot.Id] }, new("counts"), new("seen"));

        Assert.Equal(
            (ItemStatus.NewSeen, ItemStatus.Seen, ItemStatus.NotSeen, 0),
            (items.GetItemStatus(Carrot), items.GetItemStatus(beet), items.GetItemStatus("moon"), items.NumberOfItem("moon")));
    }

    [Fact]
    public void A_name_that_the_server_never_heard_is_kept_and_told_again()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            // The name fails to reach the server once, so at the next start the save has it and
            // the server does not. That run must tell it again, which shows at the start after it.
            player.Server.Faults.FailNext("UpdateDisplayName");
            player.User.Profile.SetName(4, 0, 12);
            player.Play(1);
        }

        using (var next = new PlayerRun(folder))
        {
            Assert.Equal((4, 12, ""), (next.User.Profile.FirstNameIndex, next.User.Profile.LastName2Index, next.Backend.PlayerProfile.DisplayName));
        }

        using (var later = new PlayerRun(folder))
        {
            Assert.Equal("4 0 12", later.Backend.PlayerProfile.DisplayName);
            later.User.Profile.SetName(5, 1, 2);
            later.Play(5).Save();
        }

        // The server's own copy is as old as its last start.
        File.WriteAllText(Path.Combine(folder, "server", "accounts.db"), "no accounts");
        // The save knows 5 1 2 while the server is back at 4 0 12, so the client has to send the
        // newer name again.
        using var last = new PlayerRun(folder);
        Assert.Equal((5, "4 0 12"), (last.User.Profile.FirstNameIndex, last.Backend.PlayerProfile.DisplayName));
        Assert.Contains(last.Play(1).Server.Faults.Calls, call => call.Contains("5 1 2", StringComparison.Ordinal));
    }
}
