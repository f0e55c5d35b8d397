/*
 * Checks that changes to a player's data can be read back at once, after a restart from the same
 * folder, and after the save files there are deleted. A table gives each domain a change, a way to
 * read it as text and the expected text; the changes run once in table order, and the same reads
 * are repeated in three successive runs. Later rows lean on earlier ones: tack and task horses
 * need horse 2, and the animal ids count the horses and the companion made before. A second test
 * checks that players made from content keep their summary through playing and a restart.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

/// <summary>Every domain goes through the real save and the real server.</summary>
public class OwnershipTests : PlayerTests
{
    /// <summary>What to do in each domain, and what there is afterwards.</summary>
    private static readonly (string Domain, Action<User> Change, Func<User, string> Read, string Expected)[] Domains =
    [
        ("horses", ChangeHorses, DescribeHorses,
            "1 Barleyboots Given 0 | 2 Mistmane Befriended 25 active new | 4 Ember Bred 0"),
        ("tack", ChangeTack, user => string.Join(", ", user.HorseCustomization.GetItemsOnHorse(user.Horses.GetHorseBy(2)!).Select(ItemName)),
            "Cloth rose, Cloth rose, Iron shoes"),
        ("outfit", user => user.Customization.SetCustomization(Item("Straw hat")),
            user => string.Join(", ", user.Customization.Matrix.Values.OfType<AssetDBEntryAsset>().Select(item => item.Name)),
            "Light build, Round face, Brown eyes, Straw hat, Traveller's jacket, Grey breeches, Brown boots, Ponytail, dark brown"),
        ("companions", ChangeCompanions,
            user => string.Join(" | ", user.Companions.Befriended.Select(pet => $"{pet.Id} {pet.Name} {user.Companions.GetFriendship(pet.Id)}{(user.Companions.IsActive(pet) ? " active" : "")}")),
            "1 Bertrude 10 active"),
        ("animal ids", _ => { },
            user => string.Join(", ", user.Animals.AnimalIds!.Select(id => user.Animals.TryGetAnimal(id, out var type, out var own) ? $"{id} {type} {own}" : "?")),
            "1 Mount 1, 2 Mount 2, 4 Mount 4, 5 Companion 1"),
        ("harmonies", user => user.Harmonies.AddReputation(Hooves, 70), user => $"{user.Harmonies.Level(Hooves)}, {user.Harmonies.Reputation(Hooves)}",
            "1, 20"),
        ("variables", ChangeVariables, user => string.Join(", ", TestContent.Lifetimes.Select(name => $"{name} {Read(name)}")),
            "Permanent 5, Daily 5, Weekly 5"),
        ("friends", ChangeFriends, user => string.Join(", ", user.NPCFriends.GetFriends().Select(friend =>
                $"{friend.Name} {user.NPCFriends.GetFriendshipPoints(friend)} wishes {user.NPCFriends.QuestRecources(friend)!.Single()} gives {user.NPCFriends.GetRecipeReward(friend)?.Name}")),
            "Ignace 2 wishes [AssetDBEntryAsset Mint, 3] gives Recipe: Beet biscuit"),
        ("treats", user => user.TreatPreferences.AddKnownTreatPreference(Assets.Get<HorseBreed>("Nightjar"), Item("Carrot"), isAcceptedTreat: false),
            user => $"{user.TreatPreferences.KnownTreatPreference(Assets.Get<HorseBreed>("Nightjar"), Item("Carrot"))} {user.TreatPreferences.AcceptedTreat(Assets.Get<HorseBreed>("Nightjar"), Item("Carrot"))}",
            "True False"),
        ("quests", ChangeQuests, user => $"{user.Quests2.GetCurrentQuest()?.Name}: {string.Join(", ", Errand.Tasks.Select(task => user.Quests2.IsTaskFinished(Errand, task)))}",
            "Errand: True, False, False"),
        ("horses of tasks", user => user.TaskHorses.AddTaskHorse(Errand.Tasks[0], user.Horses.GetHorseBy(2)!),
            user => $"{user.TaskHorses.GetHorseEntryIdBy(Errand.Tasks[0])}, {user.TaskHorses.GetHorseEntryIdBy(Errand.Tasks[1])}",
            "2, 0"),
        ("spawns", user => user.Spawns.AddChangedItem("Mint"),
            user => string.Join(", ", user.Spawns.ChangedActiveAssets),
            "Mint"),
        ("respawns", user => user.Respawn.SetRespawnData(new RespawnModel { SceneName = "springfields", LastRespawnTicks = 9 }),
            user => $"{user.Respawn.SceneName} {user.Respawn.LastRespawnTicks}",
            "springfields 9"),
        ("places", user => user.Areas.Unlock(Hollow), user => $"{user.Areas.IsUnlocked(Hollow)}", "True"),
        ("map", ChangeMap, user => string.Join(", ", user.LevelMap.GetDiscoveredCells(Hollow)), "0, 63, 64, 130"),
        ("homestead", ChangeHomestead, user => string.Join(", ", user.Homestead.GetGridItemEntries(Plot.Id)!.Select(item => $"{ItemName(item.Id)} {item.Position.X} {item.Position.Y} {item.Rotations}")),
            "Lantern 3 4 1, Lantern 5 4 0"),
        ("season", ChangeSeason, user => $"{user.AdventurePass.PassId} {user.AdventurePass.Level} {user.AdventurePass.Points}", "spring 1 20"),
    ];

    /// <summary>
    /// The table is static and may be built before a run has loaded content, so it looks assets up
    /// inside its lambdas, and this property asks Assets again at each use. Errand is declared in
    /// TestContent.Text, so the run has to be started with that content.
    /// </summary>
    private static Quest2Asset Errand => Assets.Get<Quest2Asset>("Errand");

    private static SceneAsset Hollow => Assets.Get<SceneAsset>("Hollow");

    private static GridData Plot => Assets.Get<GridData>("Plot");

    /// <summary>
    /// Not declared in TestContent, since Describe also reads it in runs that are started without
    /// test content.
    /// </summary>
    private static Harmony Hooves => Assets.Get<Harmony>("Hooves");

    /// <summary>
    /// All three runs share one folder. The changes are made in the first run alone, so whatever
    /// the later runs show must have been stored by it and loaded again.
    /// </summary>
    [Fact]
    public void What_the_player_owns_is_there_at_the_next_start_and_on_another_device()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder, content: TestContent.Text))
        {
            player.Play(0.1f);
            foreach (var domain in Domains)
            {
                // Table order matters here. ChangeTack dresses the active horse, which is Mistmane
                // only once ChangeHorses has run, and the companion gets animal id 5 because the
                // horses took 1 to 4 first.
                domain.Change(player.User);
            }

            AssertOwned(player.User, "at once");
        }

        // Disposing the first run ends that session; this one starts from what it left in the
        // folder. It plays on after the check, so the third run reads data that has been through a
        // second session too.
        using (var player = new PlayerRun(folder, content: TestContent.Text))
        {
            AssertOwned(player.User, "at the next start");
            player.Play(15);
        }

        // The pattern also matches names that go on after ".sav". With these files gone the next
        // start finds no local save, and what it shows has to come from the server.
        foreach (var save in Directory.GetFiles(folder, "*.sav*"))
        {
            File.Delete(save);
        }

        using var elsewhere = new PlayerRun(folder, content: TestContent.Text);
        AssertOwned(elsewhere.User, "on another device");
    }

    /// <summary>
    /// Each row is a player described in content, with the summary expected of it. The summary is
    /// compared before playing and again after a restart, so a row also fails if the session itself
    /// changes coins, horses or places.
    /// </summary>
    [Theory]
    [InlineData("New player", "100 coins, 10 gems, rides Barleyboots, 1 horses, 0 companions, Hooves 0, 0 horse places")]
    [InlineData("Mid game", "1250 coins, 18 gems, rides Mistmane, 5 horses, 3 companions, Hooves 5, 9 horse places")]
    [InlineData("Rich player", "18830 coins, 123 gems, rides Shadowspark, 10 horses, 8 companions, Hooves 10, 23 horse places")]
    public void Players_to_begin_later_tests_with_are_made_from_content(string name, string expected)
    {
        var folder = NewFolder();
        // Must come before the first PlayerRun on this folder, which then starts as the player
        // made here and not as a new one.
        GameRun.MakePlayer(name, folder);

        using (var player = new PlayerRun(folder))
        {
            Assert.Equal(expected, Describe(player.User));
            player.Play(75);
            // No reward may be waiting after the session, as collecting one could change the
            // amounts that later tests begin with.
            Assert.Empty(player.User.RewardPackage.Pending());
        }

        using var settled = new PlayerRun(folder);
        Assert.Equal(expected, Describe(settled.User));
    }

    /// <summary>
    /// The active horse may be null, which leaves the name blank instead of throwing, so a player
    /// without a horse shows up as a readable difference.
    /// </summary>
    private static string Describe(User user) =>
        $"{user.Currency.Soft} coins, {user.Currency.Hard} gems, rides {user.Horses.Active?.Name}, {user.Horses.Befriended.Count} horses, "
        + $"{user.Companions.Befriended.Count} companions, Hooves {user.Harmonies.Level(Hooves)}, {user.Items.NumberOfItem(Item("Horse place"))} horse places";

    /// <summary>
    /// Builds one line per domain on both sides and compares the two lists in a single assertion.
    /// The domain and the moment are part of the text, so a failure names both, for example "map at
    /// the next start".
    /// </summary>
    private static void AssertOwned(User user, string when) =>
        Assert.Equal(
            Domains.Select(domain => $"{domain.Domain} {when}: {domain.Expected}"),
            Domains.Select(domain => $"{domain.Domain} {when}: {domain.Read(user)}"));

    /// <summary>
    /// Leaves three horses with ids 1, 2 and 4. Barleyboots is there from the start as 1, Mistmane
    /// becomes 2, Brief takes 3 and is removed at once, and the foal Ember gets 4. The gap shows
    /// that the id of a removed horse is not given out again, before or after a restart.
    /// </summary>
    private static void ChangeHorses(User user)
    {
        var herd = Core.Get<HorseManager>()!;
        HorseModel New(string breed) => herd.GenerateHorseModel(Assets.Get<HorseBreed>(breed));
        var mare = user.Horses.Add(New("Mutterwood Pinto"), "Mistmane", isNew: true, AnimalSourceType.Befriended);
        user.Horses.SetActive(mare);
        user.Horses.AddFriendship(mare, 25, null);
        user.Horses.Remove(user.Horses.Add(New("Lull Cob"), "Brief", isNew: true, AnimalSourceType.Befriended));
        // The first horse in the herd is Barleyboots, so the foal descends from him and Mistmane.
        // Claiming it is what gives it the name Ember; it is expected as Bred, with friendship 0
        // and without the "new" mark.
        var foal = user.Horses.AddFoal(New("Lull Cob"), 5, new HorseGenealogy(user.Horses.Befriended[0], mare));
        user.Horses.ClaimFoal(foal, "Ember", 7);
    }

    /// <summary>
    /// Formats with the invariant culture so that a friendship value reads the same whatever the
    /// regional settings of the machine.
    /// </summary>
    private static string DescribeHorses(User user) => string.Join(" | ", user.Horses.Befriended.Select(horse => string.Create(
        CultureInfo.InvariantCulture,
        $"{horse.Id} {horse.Name} {horse.Source} {user.Horses.GetFriendship(horse)}{(user.Horses.IsActive(horse) ? " active" : "")}{(user.Horses.IsNew(horse) ? " new" : "")}")));

    /// <summary>
    /// Puts the same rose on both sides of the head, so the item has to be kept per place: the
    /// expected text lists it twice. Needs an active horse, and the table reads the result from
    /// horse 2.
    /// </summary>
    private static void ChangeTack(User user)
    {
        var horse = user.Horses.Active!;
        foreach (var (item, place) in new[] { ("Cloth rose", "HorseHeadLeftSide"), ("Cloth rose", "HorseHeadRightSide"), ("Iron shoes", "HorseHooves") })
        {
            Assert.True(user.HorseCustomization.SetCustomization(Item(item), Assets.Get<Tag>(place), horse, null));
        }
    }

    /// <summary>
    /// Adds the hen through the manager but sets friendship and activity on the user, so the row
    /// also shows that both work on the same player.
    /// </summary>
    private static void ChangeCompanions(User user)
    {
        var hen = Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Kitchen hen"), "Bertrude", AnimalSourceType.Given);
        user.Companions.SetActive(hen);
        user.Companions.AddFriendship(hen.Id, 10, emoteIndex: 2, Core.Get<TimeManager>()!.UtcNow());
    }

    /// <summary>
    /// The user argument plays no part: this and Read both go through the manager of the running
    /// game, which is why a read in a later run sees that run's player.
    /// </summary>
    private static void ChangeVariables(User user)
    {
        foreach (var name in TestContent.Lifetimes)
        {
            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>(name), 5);
        }
    }

    private static int Read(string name) => Core.Get<StorageParametersManager>()!.GetValueOrDefault(Assets.Get<StorageParameterInt>(name));

    /// <summary>
    /// Befriends first, then sets points, wishes and reward for the same actor. The read takes the
    /// wishes with Single, so exactly one resource may be set here; it prints as a key and value
    /// pair, "[AssetDBEntryAsset Mint, 3]".
    /// </summary>
    private static void ChangeFriends(User user)
    {
        var miller = Assets.Get<ActorProfile>("Ignace");
        user.NPCFriends.Add(miller);
        user.NPCFriends.AddFriendshipPoints(miller, 2);
        user.NPCFriends.SetQuestResources(miller, new Dictionary<AssetDBEntryAsset, int> { [Item("Mint")] = 3 });
        user.NPCFriends.SetRecipeReward(miller, Item("Recipe: Beet biscuit"));
    }

    /// <summary>
    /// Finishes the first of three tasks and leaves the rest, which gives "True, False, False" and
    /// shows that progress is kept per task.
    /// </summary>
    private static void ChangeQuests(User user)
    {
        user.Quests2.StartQuest(Errand);
        user.Quests2.FinishTask(Errand, Errand.Tasks[0]);
        user.Quests2.SetCurrentQuest(Errand);
    }

    /// <summary>
    /// The cells are given out of order and 63 twice; they come back sorted and once each, as 0,
    /// 63, 64, 130. The values include zero and both sides of a multiple of 64.
    /// </summary>
    private static void ChangeMap(User user)
    {
        foreach (var cell in new[] { 130, 63, 0, 64, 63 })
        {
            user.LevelMap.AddDiscoveredCell(Hollow, cell);
        }
    }

    /// <summary>
    /// The third lantern goes to 3, 4, where the first one already stands. It is not added and does
    /// not turn the first, so two items remain and the one at 3, 4 keeps rotation 1.
    /// </summary>
    private static void ChangeHomestead(User user)
    {
        user.Homestead.AddGrid(Plot);
        foreach (var (x, rotations) in new[] { (3, 1), (5, 0), (3, 2) })
        {
            user.Homestead.AddItemToGrid(Plot.Id, Item("Lantern").Id, new GridPosition(x, 4), rotations);
        }
    }

    /// <summary>
    /// The first level takes 100 of the 120 points, which leaves level 1 with 20 points towards the
    /// second.
    /// </summary>
    private static void ChangeSeason(User user)
    {
        var spring = new AdventurePass(new() { Id = "spring", PointsToLevelUpPerLevel = [100, 100, 50] }, []);
        user.AdventurePass.InitAdventurePass(spring);
        user.AdventurePass.AddPoints(spring, 120);
    }

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    /// <summary>
    /// Turns a stored id back into a name, so the expected texts need no ids. An id missing from
    /// the database throws here rather than passing as an empty name.
    /// </summary>
    private static string ItemName(string id) => Core.Get<AssetDBManager>()!.GetById(id)!.Name;
}
