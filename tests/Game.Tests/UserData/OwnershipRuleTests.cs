/*
 * Checks the edges of the player's data by playing them on a PlayerRun, whose player is kept in a
 * folder. Rules pairs each rule with a method that acts on the user and yields what it sees, and
 * the first test compares that with the expected text. The rows share one player and one clock and
 * run in table order, so a row that turns time or alters an asset must leave both usable for the
 * next. At sets device and server time together; Now reads the server's. The other tests reopen a
 * folder in a later run to see what was kept, or collect quest events in _raised.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>The rules of the player's data that are easy to get nearly right.</summary>
public class OwnershipRuleTests : PlayerTests
{
    /// <summary>
    /// Filled by the two Note handlers and emptied before each quest step, so it holds just what
    /// one step raised.
    /// </summary>
    private readonly List<string> _raised = [];

    /// <summary>All cases share one player; each uses animals and quests of its own.</summary>
    private static readonly (string Rule, Func<User, IEnumerable<object>> Play, string Expected)[] Rules =
    [
        ("ids are never given twice, and nobody rides a horse that has gone", HorseIds, "2 3 4, active none, animal ids 1 2 5"),
        ("a foal grows from its breeding on", Foal, "Bred Fetus Fetus FoalUnclaimed FoalClaimed FoalClaimed Adult"),
        ("near relatives have no foals", Relatives, "parent False, sibling False, stranger True"),
        ("friendship levels and the way to the next", HorseFriendship, "19:0+0.95 20:1+0 50:1+0.5 699:4+1 700:5+1 701:5+1"),
        ("boosts round halves to even and end with the last level", Boosts, "4 8 3 0"),
        ("a boost holds to its last moment", BoostTimes, "False x1.0 2 days, True x1.5 1 days, True x1.5 0 days, False x1.0 0 days,"),
        ("an emote makes friends once a day, by a clock that was not turned", Emotes, "True False 00:30 True, server ahead True, turned False"),
        ("beyond the last level a horse's emotes go on and a companion's end", LastEmotes, "horse True True, companion True False"),
        ("a companion's emote rests for twenty hours", CompanionEmotes, "True False False True"),
        ("trips end, and old friends are quicker", Trips, "0 30 1 -1, 0.5 1 1"),
        ("a companion's trip is told in whole minutes", CompanionTrips, "0 90 90 1 -1"),
        ("a timer goes on, rests and can be held before it begins", Timers, "run False True, held False, resumed False True, restarted False, unstarted False"),
        ("harmony gains one level at a time and keeps the rest", Harmony, "1+20 2+400 3+310, back 2+130, highest 10+0, shortened 6+0"),
        ("a season ends full", Season, "True 1+20, False 1+50, True 2+50, False 2+50, shortened 1+100, next 0+0"),
        ("an outfit brings its parts and gives back what it displaced, but not over what was chosen since", Outfit,
            "Straw hat/Brown boots, Rain hat/Rubber boots, Straw hat/Brown boots, Felt hat/Rubber boots, Felt hat/Brown boots, /Brown boots, /Brown boots"),
        ("a friend's points stay within the levels", People, "False 1, True 2, True 9, False 0, no friend -1"),
        ("an area keeps the plan of its day unless forced", Plans, "a a, forced b, next c, taken none"),
        ("a spawner forgets what another half of the day held", Spawners, "apple/ apple/plum /plum"),
    ];

    /// <summary>
    /// Rows count from this moment instead of a fixed date, since earlier rows may have moved the
    /// clock.
    /// </summary>
    private static DateTime Now => Core.Get<TimeManager>()!.UtcNow();

    private static HorseManager Herd => Core.Get<HorseManager>()!;

    /// <summary>
    /// Both sides are written as "rule: text", so a failure shows the rule by name. Rows are played
    /// only while Assert.Equal reads the second sequence; HorseIds relies on coming first, as its
    /// ids follow the player's earliest animal. The invariant culture keeps numbers such as 0.5
    /// alike on any machine.
    /// </summary>
    [Fact]
    public void Rules_hold_to_the_last_point_and_minute()
    {
        using var player = new PlayerRun(NewFolder(), content: TestContent.Text);
        // Boosts and BoostTimes need this data before their rows are played.
        Core.Get<BoostManager>()!.LoadBoostTitleData(loaded => Assert.True(loaded));

        Assert.Equal(
            Rules.Select(rule => $"{rule.Rule}: {rule.Expected}"),
            Rules.Select(rule => $"{rule.Rule}: {string.Join(' ', rule.Play(player.User).Select(seen => Convert.ToString(seen, CultureInfo.InvariantCulture)))}"));
    }

    /// <summary>
    /// Every variable is set to 5, and Left names those that still hold it. Three runs share one
    /// folder, so what a later run finds has come through the save.
    /// </summary>
    [Fact]
    public void Variables_last_as_long_as_they_say()
    {
        var folder = NewFolder();
        string Left() => string.Join(' ', TestContent.AllLifetimes.Where(name => Variable(name) == 5));
        void Set()
        {
            foreach (var name in TestContent.AllLifetimes)
            {
                Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>(name), 5);
            }
        }

        using (Start("2026-03-10 12:00"))
        {
            Set();
            // Unloading a scene ends the Scene variable and no other.
            EventManager<Scenes.ChangedEvent>.Invoke(new(Scenes.ChangedEvent.EventType.Unloaded, null, null));
            Assert.Equal("Permanent Daily Weekly Local LocalDaily Session", Left());
        }

        using (Start("2026-03-10 23:00"))
        {
            // A new run on the same day loses only Session.
            Assert.Equal("Permanent Daily Weekly Local LocalDaily", Left());
        }

        using (var player = Start("2026-03-13 12:00"))
        {
            // Three days later both daily variables are gone, but Tuesday the 10th and Friday the
            // 13th share a week, so Weekly stands.
            Assert.Equal("Permanent Weekly Local", Left());
            Set();
            // One second before Sunday begins. Playing two seconds crosses midnight in a running
            // game, which must end the daily and weekly variables without a restart. Scene stays,
            // as no scene was unloaded.
            At(new DateTime(2026, 3, 14, 23, 59, 59));
            player.Play(2);
            Assert.Equal("Permanent Local Scene Session", Left());
        }

        PlayerRun Start(string moment) =>
            new PlayerRun(folder, clock: DateTime.Parse(moment, CultureInfo.InvariantCulture), content: TestContent.Text).Play(0.1f);
    }

    /// <summary>
    /// The steps form one story, each building on the state left by the last, so their order must
    /// not change. An empty text means that nothing may be raised, as when a quest is started
    /// twice.
    /// </summary>
    [Fact]
    public void Quests_tell_each_change_in_order_and_only_real_ones()
    {
        using var player = new PlayerRun(NewFolder(), content: TestContent.Text);
        var (quests, errand) = (player.User.Quests2, Assets.Get<Quest2Asset>("Errand"));
        var (first, hidden, disabled) = (errand.Tasks[0], errand.Tasks[1], errand.Tasks[2]);
        // The event type picks the matching Note overload. Unsubscribe can take the method again
        // because delegates to the same method and object compare equal.
        EventManager<Quest2.ChangedEvent>.Subscribe(Note);
        EventManager<Quest2.TaskChangedEvent>.Subscribe(Note);
        (string What, Action Do, string Told)[] steps =
        [
            ("a task before the start", () => quests.FinishTask(errand, first), ""),
            ("offer", () => quests.AvailableQuest(errand), "Available Changed"),
            ("start", () => quests.StartQuest(errand), "Started Changed"),
            ("start again", () => quests.StartQuest(errand), ""),
            ("show", () => quests.ShowTask(errand, hidden), "task Show Changed"),
            ("show again", () => quests.ShowTask(errand, hidden), ""),
            ("enable", () => quests.EnableTask(errand, disabled), "task Enabled Changed"),
            ("finish", () => quests.FinishTask(errand, first), "task Finished Changed"),
            ("open again", () => quests.UnfinishTask(errand, first), "task Unfinished Changed"),
            ("follow", () => quests.SetCurrentQuest(errand), "Selected"),
            ("finish all", () => quests.ForceFinishQuest(errand),
                "task Finished Changed task Finished Changed task Finished Changed Finished Changed"),
            ("open a finished one", () => quests.UnfinishTask(errand, first), ""),
            ("reset", () => quests.ResetQuest(errand), "Reset"),
            ("count", CountToThree, "Started Changed task Finished Changed Finished Changed"),
        ];

        // The steps are carried out while this sequence is read: clear, act, then join what was
        // heard.
        Assert.Equal(steps.Select(step => $"{step.What}: {step.Told}"), steps.Select(step =>
        {
            _raised.Clear();
            step.Do();
            return $"{step.What}: {string.Join(' ', _raised)}";
        }));
        EventManager<Quest2.ChangedEvent>.Unsubscribe(Note);
        EventManager<Quest2.TaskChangedEvent>.Unsubscribe(Note);

        // The task is asked to finish before and after the variable is set to 3, and the expected
        // text holds a single finish.
        void CountToThree()
        {
            var count = Assets.Get<Quest2Asset>("Count");
            quests.StartQuest(count);
            quests.FinishTask(count, count.Tasks[0]);
            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>("Permanent"), 3);
            quests.FinishTask(count, count.Tasks[0]);
        }
    }

    /// <summary>
    /// The save is made with one set of quests and read with another. A new task that the player
    /// has already passed counts as finished and is not shown, the open one is shown, and a new
    /// hidden one stays out of sight.
    /// </summary>
    [Fact]
    public void A_quest_that_was_rewritten_meets_its_player_where_the_player_is()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, content: TestContent.Text))
        {
            player.User.Quests2.StartQuest(Assets.Get<Quest2Asset>("Chore"));
            var errand = Assets.Get<Quest2Asset>("Errand");
            player.User.Quests2.StartQuest(errand);
            player.User.Quests2.FinishTask(errand, errand.Tasks[0]);
        }

        using var next = new PlayerRun(folder, content: TestContent.Rewritten);
        var (quests, rewritten) = (next.User.Quests2, Assets.Get<Quest2Asset>("Errand"));
        Assert.Equal(
            ["new and passed by: True False", "known: True False", "known and new: False True", "new and hidden: False False"],
            rewritten.Tasks.Select(task => $"{task.Name}: {quests.IsTaskFinished(rewritten, task)} {quests.IsTaskVisible(rewritten, task)}"));
        // Chore was only started in the first run, yet it must count as finished under the
        // rewritten content.
        Assert.True(quests.IsQuestFinished(Assets.Get<Quest2Asset>("Chore")));
    }

    [Fact]
    public void Whoever_wears_what_the_game_has_lost_since_is_still_dressed()
    {
        // Both items exist only in the first run's content, so the second run loads a player who
        // wears things it does not know.
        const string LaterLost = """
            Lost hat: {is: AssetDBEntryAsset, extends: Straw hat, guid: 00000000-0000-0000-0000-000000000050}
            Lost shirt: {is: AssetDBEntryAsset, extends: Striped jersey, guid: 00000000-0000-0000-0000-000000000051}
            """;
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, content: LaterLost))
        {
            foreach (var item in new[] { "Lost hat", "Lost shirt" })
            {
                player.User.Customization.SetCustomization(Item(item));
            }
        }

        using var next = new PlayerRun(folder);
        // The hat place may end up empty, but the shirt place must fall back to another garment.
        Assert.Equal(
            [null, "Traveller's jacket"],
            new[] { "Hat", "Shirt" }.Select(place => next.User.Customization.GetCustomization(Assets.Get<Tag>(place))?.Name));
    }

    private static int Variable(string name) => Core.Get<StorageParametersManager>()!.GetValueOrDefault(Assets.Get<StorageParameterInt>(name));

    private void Note(Quest2.ChangedEvent raised) => _raised.Add($"{raised.Type}");

    private void Note(Quest2.TaskChangedEvent raised) => _raised.Add($"task {raised.Type}");

    /// <summary>
    /// Rows take new horses so that points, emotes and trips from other rows cannot reach them.
    /// </summary>
    private static HorseEntry NewHorse(User user, string breed = "Lull Cob") =>
        user.Horses.Add(Herd.GenerateHorseModel(Assets.Get<HorseBreed>(breed)), "Any", isNew: false, AnimalSourceType.Befriended);

    /// <summary>
    /// The companion goes in through the manager, not through a User, but lands with the current
    /// player, as the animal ids in HorseIds show.
    /// </summary>
    private static CompanionEntry NewCompanion() =>
        Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Jackdaw"), "Any", AnimalSourceType.Befriended);

    /// <summary>By the device's clock and the server's.</summary>
    private static void At(DateTime moment)
    {
        Clock.FollowSteps(moment);
        Core.Get<TimeManager>()!.Setup(moment);
    }

    /// <summary>
    /// Horse 3 is removed before the next is added, which still gets 4. Removing the active fourth
    /// leaves none active. The companion takes 5, so horses and companions draw on one count, and
    /// 1, 2 and 5 remain.
    /// </summary>
    private static IEnumerable<object> HorseIds(User user)
    {
        var (second, third) = (NewHorse(user), NewHorse(user));
        user.Horses.Remove(third);
        var fourth = NewHorse(user);
        user.Horses.SetActive(fourth);
        yield return $"{second.Id} {third.Id} {fourth.Id},";
        user.Horses.Remove(fourth);
        yield return $"active {user.Horses.Active?.Name ?? "none"},";
        NewCompanion();
        yield return $"animal ids {string.Join(' ', user.Animals.AnimalIds!.Select(id => id))}";
    }

    /// <summary>
    /// Minutes count from breeding: 9.99 is still a fetus, 10 a foal to claim, 59.99 still a foal
    /// and 60 an adult. Claiming at minute 10 changes the state at once but does not put off
    /// adulthood.
    /// </summary>
    private static IEnumerable<object> Foal(User user)
    {
        var bred = Now;
        var foal = user.Horses.AddFoal(NewHorse(user).HorseModel, bred.Ticks, new HorseGenealogy(NewHorse(user), NewHorse(user)));
        yield return foal.Source;
        foreach (var minute in new[] { 0, 9.99, 10, 59.99, 60 })
        {
            At(bred.AddMinutes(minute));
            yield return Herd.GetDevelopmentState(foal);
            if (minute == 10)
            {
                user.Horses.ClaimFoal(foal, "Ember", Now.Ticks);
                yield return Herd.GetDevelopmentState(foal);
            }
        }
    }

    /// <summary>
    /// The two foals share only their mother, which is enough to bar them. The stranger fathered
    /// half but is no relative of foal, so that pair is allowed. The breeding time of 1 is in
    /// ticks, so both foals are long grown.
    /// </summary>
    private static IEnumerable<object> Relatives(User user)
    {
        var (mother, father, stranger) = (NewHorse(user), NewHorse(user), NewHorse(user));
        var foal = user.Horses.AddFoal(mother.HorseModel, 1, new HorseGenealogy(mother, father));
        var half = user.Horses.AddFoal(mother.HorseModel, 1, new HorseGenealogy(mother, stranger));
        yield return $"parent {HorseGenealogy.CanBreed(foal, father)},";
        yield return $"sibling {HorseGenealogy.CanBreed(foal, half)},";
        yield return $"stranger {HorseGenealogy.CanBreed(foal, stranger)}";
    }

    /// <summary>
    /// Level 1 begins at 20 points, so 19 is 19/20 or 0.95 of the way; 50 is halfway from 20 to 80.
    /// At 699 the share is just under 1 and the format rounds it up, so only the level, 4 against
    /// 5, tells it from 700. From the last level on the share stays 1. A new horse for each figure
    /// keeps points from adding up.
    /// </summary>
    private static IEnumerable<object> HorseFriendship(User user)
    {
        foreach (var points in new[] { 19, 20, 50, 699, 700, 701 })
        {
            var horse = NewHorse(user);
            user.Horses.AddFriendship(horse, points, null, ignoreBoost: true);
            var (level, way) = user.Horses.GetFriendshipLevelAndPercent(horse);
            yield return string.Create(CultureInfo.InvariantCulture, $"{points}:{level}+{way:0.##}");
        }
    }

    /// <summary>
    /// With a boost of 1.5, 3 becomes 4.5 and rounds to 4, while 5 becomes 7.5 and rounds to 8;
    /// without it 3 stays 3. At level 5 nothing is added. The clock must stand within the boost
    /// when this row is played.
    /// </summary>
    private static IEnumerable<object> Boosts(User user)
    {
        var horse = NewHorse(user);
        // Returns what was really gained, which may differ from the points asked for.
        int Add(int points, bool ignoreBoost = false)
        {
            var before = user.Horses.GetFriendship(horse);
            user.Horses.AddFriendship(horse, points, null, ignoreBoost);
            return user.Horses.GetFriendship(horse) - before;
        }

        yield return Add(3);
        yield return Add(5);
        yield return Add(3, ignoreBoost: true);
        user.Horses.ForceSetFriendShipLevel(horse, 5, null);
        yield return Add(3);
    }

    /// <summary>
    /// The last moment is one tick before 16 March. Seen from 49 hours, 36 hours, zero and one tick
    /// past it, DaysLeft gives whole days: 2, 1, 0 and 0. It counts down even before the boost has
    /// begun.
    /// </summary>
    private static IEnumerable<object> BoostTimes(User user)
    {
        var (boost, end) = (Core.Get<BoostManager>()!, new DateTime(2026, 3, 16).AddTicks(-1));
        foreach (var moment in new[] { end.AddHours(-49), end.AddHours(-36), end, end.AddTicks(1) })
        {
            At(moment);
            yield return $"{boost.IsBoosting} {boost.FriendshipMultiplierTruncString} {boost.DaysLeft} days,";
        }
    }

    /// <summary>
    /// Emote 1 is spent at 23:30, so 30 minutes remain until midnight, and one second into the next
    /// day it counts again.
    /// </summary>
    private static IEnumerable<object> Emotes(User user)
    {
        var horse = NewHorse(user);
        At(new DateTime(2026, 3, 16, 23, 30, 0));
        yield return user.Horses.EmoteFriendshipable(horse, 1);
        user.Horses.SetLastTimeEmote(horse, 1);
        yield return user.Horses.EmoteFriendshipable(horse, 1);
        yield return user.Horses.CooldownFriendship(horse, 1);
        At(new DateTime(2026, 3, 17, 0, 0, 1));
        yield return $"{user.Horses.EmoteFriendshipable(horse, 1)},";
        // Emote 2 is unused, so the daily limit has no say here. A server ahead of the device is
        // accepted, but moving the device's clock three days on afterwards is not.
        Core.Get<TimeManager>()!.Setup(new DateTime(2026, 3, 20));
        yield return $"server ahead {user.Horses.EmoteFriendshipable(horse, 2)},";
        Clock.FollowSteps(Clock.UtcNow.AddDays(3));
        yield return $"turned {user.Horses.EmoteFriendshipable(horse, 2)}";
        // Brings both clocks back into agreement for the rows that follow. It runs although it
        // stands after the last yield, because the test reads the sequence to its end.
        At(new DateTime(2026, 3, 17));
    }

    /// <summary>
    /// 700 points reach a horse's last level; at 701 its emote still counts. A companion's counts
    /// at 1201 points and no longer at 1202. Passing emote 0 with the points leaves emote 1 unused,
    /// so the points alone decide.
    /// </summary>
    private static IEnumerable<object> LastEmotes(User user)
    {
        var (horse, pet) = (NewHorse(user), NewCompanion());
        user.Horses.AddFriendship(horse, 700, null, ignoreBoost: true);
        user.Companions.AddFriendship(pet.Id, 1201, 0, Now);
        yield return $"horse {user.Horses.EmoteFriendshipable(horse, 1)}";
        horse = NewHorse(user);
        user.Horses.AddFriendship(horse, 701, null, ignoreBoost: true);
        yield return $"{user.Horses.EmoteFriendshipable(horse, 1)},";
        yield return $"companion {user.Companions.EmoteFriendshipable(pet.Id, 1, Now)}";
        user.Companions.AddFriendship(pet.Id, 1, 0, Now);
        yield return user.Companions.EmoteFriendshipable(pet.Id, 1, Now);
    }

    /// <summary>
    /// The moment is passed in, so no clock has to move. Exactly twenty hours is still too early;
    /// 20.01 hours, 36 seconds more, is enough.
    /// </summary>
    private static IEnumerable<object> CompanionEmotes(User user)
    {
        var pet = NewCompanion();
        var begun = Now;
        yield return user.Companions.EmoteFriendshipable(pet.Id, 1, begun);
        user.Companions.AddFriendship(pet.Id, 5, 1, begun);
        yield return user.Companions.EmoteFriendshipable(pet.Id, 1, begun);
        yield return user.Companions.EmoteFriendshipable(pet.Id, 1, begun.AddHours(20));
        yield return user.Companions.EmoteFriendshipable(pet.Id, 1, begun.AddHours(20.01));
    }

    /// <summary>
    /// Minutes left are rounded up: 29.99 reads as 30 and 0.1 as 1. Past the end the answer is -1,
    /// since 0 is what a horse without a trip gives.
    /// </summary>
    private static IEnumerable<object> Trips(User user)
    {
        var horse = NewHorse(user);
        var begun = Now;
        yield return user.Horses.MinutesUntilForageDone(horse);
        user.Horses.GoOnForage(horse, 30, ForageSceneType.SquirrelArea);
        foreach (var minute in new[] { 0.01, 29.9, 30.1 })
        {
            At(begun.AddMinutes(minute));
            yield return FormattableString.Invariant($"{user.Horses.MinutesUntilForageDone(horse)}{(minute > 30 ? "," : "")}");
        }

        // Turning back to the middle of the trip gives half of it on return. The second trip is
        // ended 75 minutes after its start, and the share stops at 1.
        At(begun.AddMinutes(15));
        yield return Math.Round(user.Horses.ReturnForagePercent(horse), 2);
        user.Horses.GoOnForage(horse, 30, ForageSceneType.SquirrelArea);
        At(begun.AddMinutes(90));
        yield return user.Horses.ReturnForagePercent(horse);

        // A quarter less than 30 minutes is 22 and a half, which is 22.
        user.Horses.ForceSetFriendShipLevel(horse, 5, null);
        user.Horses.GoOnForage(horse, 22, ForageSceneType.SquirrelArea);
        At(Now.AddMinutes(22));
        yield return user.Horses.ReturnForagePercent(horse);
    }

    /// <summary>
    /// This trip is given in hours, a horse's in minutes, and the rest is rounded to the nearest
    /// minute with halves to even: 90.5 and 89.5 both read 90. A negative left is time past the end
    /// and gives -1; 0 means no trip.
    /// </summary>
    private static IEnumerable<object> CompanionTrips(User user)
    {
        var pet = NewCompanion();
        var begun = Now;
        yield return user.Companions.MinutesUntilForageDone(pet.Id, begun);
        user.Companions.GoOnForage(pet.Id, 2, begun);
        foreach (var left in new[] { 90.5, 89.5, 1, -1 })
        {
            yield return user.Companions.MinutesUntilForageDone(pet.Id, begun.AddHours(2).AddMinutes(-left));
        }
    }

    /// <summary>
    /// Passed moves the clock to a second counted from begun and asks whether 10 seconds have gone
    /// by; where its result is dropped, it only moves the clock. Exactly 10 does not count as
    /// passed.
    /// </summary>
    private static IEnumerable<object> Timers(User user)
    {
        var (begun, timer) = (Now, new Timer());
        string Passed(double second)
        {
            At(begun.AddSeconds(second));
            return $"{timer.HasPassedDuration(10)}";
        }

        timer.Start();
        yield return $"run {Passed(10)} {Passed(10.1)},";
        // Started anew at 10.1 and held at 14.1, the timer keeps 4 seconds. The second Pause at
        // 100 and the second UnPause at 200 change nothing, so 205.9 makes 9.9 seconds and 206.1
        // makes 10.1.
        timer.Start();
        Passed(14.1);
        timer.Pause();
        Passed(100);
        timer.Pause();
        yield return $"held {Passed(200)},";
        timer.UnPause();
        timer.UnPause();
        yield return $"resumed {Passed(205.9)} {Passed(206.1)},";
        // A stopped timer can be held before it starts: Start comes at 206.1, but counting begins
        // with the UnPause at 300, so 309 makes 9 seconds and not 102.9.
        timer.Stop();
        timer.Pause();
        timer.Start();
        Passed(300);
        timer.UnPause();
        yield return $"restarted {Passed(309)},";
        // Moving a stopped timer must not set it going, however late it is asked.
        timer.Stop();
        timer.MoveTimer(20);
        yield return $"unstarted {Passed(400)}";
    }

    /// <summary>
    /// Points are kept within the level. 70 pays 50 for level 1 and leaves 20; 470 more pay 90 for
    /// level 2 and leave 400. That would cover the 140 for level 3 too, but a call gains one level
    /// at most, so the next 50 brings it and leaves 310.
    /// </summary>
    private static IEnumerable<object> Harmony(User user)
    {
        var (harmonies, hooves) = (user.Harmonies, Assets.Get<Harmony>("Hooves"));
        string Add(int points)
        {
            harmonies.AddReputation(hooves, points);
            return $"{harmonies.Level(hooves)}+{harmonies.Reputation(hooves)}";
        }

        yield return Add(70);
        yield return Add(470);
        yield return $"{Add(50)},";
        // Takes the 310 held at level 3 and 10 more, which come off the 140 paid for it and leave
        // 130 at level 2.
        harmonies.RemoveReputation(hooves, 10 + 310);
        yield return $"back {harmonies.Level(hooves)}+{harmonies.Reputation(hooves)},";
        // 99 is cut to the highest level, 10, where added points are not kept.
        harmonies.SetLevel(hooves, 99);
        yield return $"highest {Add(100)},";
        // Seven entries leave 6 as the highest level, and the player's level falls to it. The list
        // belongs to the asset, so the full one is put back afterwards.
        var levels = hooves.LevelDatas;
        hooves.LevelDatas = levels[..7];
        yield return $"shortened {Add(9000)}";
        hooves.LevelDatas = levels;
    }

    /// <summary>
    /// 120 pays the first 100 and leaves 20. Later 250 on top of 50 makes 300: 100 pays for level
    /// 2, the last, which fills to its 50 and drops the rest. The flag tells whether a level was
    /// gained.
    /// </summary>
    private static IEnumerable<object> Season(User user)
    {
        var spring = new AdventurePass(new() { Id = "spring", PointsToLevelUpPerLevel = [100, 100, 50] }, []);
        user.AdventurePass.InitAdventurePass(spring);
        foreach (var points in new[] { 120, 30, 250, 5 })
        {
            yield return $"{user.AdventurePass.AddPoints(spring, points)} {user.AdventurePass.Level}+{user.AdventurePass.Points},";
        }

        // The same id keeps the progress but fits it to the shorter list: level 2 becomes 1,
        // filled to 100. A new id starts from nothing.
        user.AdventurePass.InitAdventurePass(new AdventurePass(new() { Id = "spring", PointsToLevelUpPerLevel = [100, 100] }, []));
        yield return $"shortened {user.AdventurePass.Level}+{user.AdventurePass.Points},";
        user.AdventurePass.InitAdventurePass(new AdventurePass(new() { Id = "summer", PointsToLevelUpPerLevel = [100] }, []));
        yield return $"next {user.AdventurePass.Level}+{user.AdventurePass.Points}";
    }

    /// <summary>
    /// Shore watch coat brings a hat and shoes of its own; Waxed coat brings neither, so putting it
    /// on shows what is given back.
    /// </summary>
    private static IEnumerable<object> Outfit(User user)
    {
        // An empty place has a null name, which Join writes as nothing, hence "/Brown boots".
        string Wear(string item)
        {
            user.Customization.SetCustomization(Item(item));
            return string.Join('/', new[] { "Hat", "Shoes" }.Select(place => user.Customization.GetCustomization(Assets.Get<Tag>(place))?.Name));
        }

        yield return $"{Wear("Straw hat")},";
        yield return $"{Wear("Shore watch coat")},";
        yield return $"{Wear("Waxed coat")},";
        // A hat chosen while the outfit is worn stays, but the displaced boots still come back.
        Wear("Shore watch coat");
        yield return $"{Wear("Felt hat")},";
        yield return $"{Wear("Waxed coat")},";
        // Here the hat place is empty before the outfit is put on; further down it is emptied
        // while the outfit is worn. Both must leave it empty afterwards.
        user.Customization.ClearCustomization(Assets.Get<Tag>("Hat"));
        Wear("Shore watch coat");
        yield return $"{Wear("Waxed coat")},";
        Wear("Shore watch coat");
        user.Customization.ClearCustomization(Assets.Get<Tag>("Hat"));
        yield return Wear("Waxed coat");
    }

    /// <summary>
    /// Points are held between 0 and 9, so 100 ends at 9 and -100 at 0. The flag is true for the
    /// second point but not for the first. Someone who is no friend reads -1, which sets them apart
    /// from a friend with 0.
    /// </summary>
    private static IEnumerable<object> People(User user)
    {
        var ignace = Assets.Get<ActorProfile>("Ignace");
        user.NPCFriends.Add(ignace);
        foreach (var points in new[] { 1, 1, 100, -100 })
        {
            yield return $"{user.NPCFriends.AddFriendshipPoints(ignace, points)} {user.NPCFriends.GetFriendshipPoints(ignace)},";
        }

        yield return "no friend";
        yield return user.NPCFriends.GetFriendshipPoints(Assets.Get<ActorProfile>("Mina"));
    }

    /// <summary>
    /// Plan lays one item at each of points 0 and 1, and Take uses a point up. An unforced b is
    /// ignored while a stands, so point 1 still gives a; forced, it replaces a. The unforced c
    /// after that takes hold too, and a second Take at point 0 finds nothing.
    /// </summary>
    private static IEnumerable<object> Plans(User user)
    {
        void Plan(string item, bool force) => user.Spawns.SaveAnimalSpawnDistribution("meadow", [item, item], [0, 1], 12, isDayTime: true, force);
        string Take(int point) => user.Spawns.ConsumeAnimalSpawn("meadow", point) ?? "none";
        Plan("a", force: false);
        yield return Take(0);
        Plan("b", force: false);
        yield return $"{Take(1)},";
        Plan("b", force: true);
        yield return $"forced {Take(0)},";
        Plan("c", force: false);
        yield return $"next {Take(0)},";
        yield return $"taken {Take(0)}";
    }

    /// <summary>
    /// Two spawn points give the item list two places, so index 7 must be ignored. Saving for the
    /// other half of the day drops the apple and leaves only the plum.
    /// </summary>
    private static IEnumerable<object> Spawners(User user)
    {
        var place = SceneObject.Create("Spawner");
        // Switched off before the component is added, so that the spawner is not enabled in the
        // scene.
        place.ActiveSelf = false;
        var spawner = place.Add<TestSpawner>();
        spawner.SpawnPoints = [spawner.SceneObject.Add<SpawnPosition>(), spawner.SceneObject.Add<SpawnPosition>()];
        foreach (var (index, item, isDayTime) in new[] { (0, "apple", true), (1, "plum", true), (1, "plum", false) })
        {
            user.Spawns.SaveGroundLootSpawnedItem(spawner, index, item, 5, isDayTime);
            user.Spawns.SaveGroundLootSpawnedItem(spawner, 7, item, 5, isDayTime);
            yield return string.Join('/', user.Spawns.GetGroundLootSpawnerData(spawner)!.ItemIds);
        }
    }

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    /// <summary>
    /// Does no spawning: the overrides are empty, OnEnable included, so the base's version is not
    /// run. It serves only as the spawner under which loot is saved and looked up.
    /// </summary>
    private sealed class TestSpawner : SpawnerBase
    {
        public override Rgba GizmoColor => Rgba.White;

        public override SpawnsModel.SpawnData? SpawnData => null;

        protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
        {
        }

        protected override void OnEnable()
        {
        }
    }
}
