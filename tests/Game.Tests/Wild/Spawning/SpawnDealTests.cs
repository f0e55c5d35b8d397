/*
 * Checks what SpawnAreaController deals out to the areas, reading the plans from the player's
 * spawns before any spawner does. The first two tests call SpawnRules alone; the others start a
 * run, and all but the carrot test go through Deal, which discards old plans, moves the clock, has
 * the controller deal and returns a Plans record made by TakePlans. Reading a plan consumes it, so
 * a deal can be collected just once. Dealing is random, so the checks rest on ranges, tolerances
 * and repeated deals.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>The plans that the tables give, before any spawner has taken them.</summary>
public class SpawnDealTests
{
    private const int Days = 30;

    private static Harmony Hooves => Assets.Get<Harmony>("Hooves");

    private static SpawnAreaController Controller => GameLevel.Instance!.SceneObject.Get<SpawnAreaController>()!;

    private static GameTimeManager Sky => GameLevel.Instance!.SceneObject.Get<GameTimeManager>()!;

    /// <summary>
    /// The index in shares is the count drawn. A range of 1 to 2.5 must give 1 in two thirds of the
    /// draws and 3 in the rest, with a share of 0 for 2. A count past the end of the array makes
    /// the indexing throw.
    /// </summary>
    [Theory]
    [InlineData(0, 0, new[] { 1.0 })]
    [InlineData(0, 0.25f, new[] { 0.75, 0.25 })]
    [InlineData(1, 2.5f, new[] { 0, 0.667, 0, 0.333 })]
    [InlineData(1.5f, 3, new[] { 0, 0.2, 0.4, 0.4 })]
    [InlineData(2, 4, new[] { 0, 0, 0.333, 0.333, 0.333 })]
    public void A_range_gives_each_count_its_share(float least, float most, double[] shares)
    {
        const int Draws = 10_000;
        var counts = new int[shares.Length];
        for (var draw = 0; draw < Draws; draw++)
        {
            counts[SpawnRules.RandomSpawnCount(new Vector2(least, most))]++;
        }

        Assert.All(shares.Zip(counts), pair => Assert.Equal(pair.First, pair.Second / (double)Draws, tolerance: 0.025));
    }

    /// <summary>
    /// The rows are not sorted, and the first character of each is its level. Level 0 reaches none
    /// and gets null; level 7 reaches all three, yet 1 wins over 5, and of the two rows at 1 the
    /// earlier is taken.
    /// </summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(1, "1 first")]
    [InlineData(7, "1 first")]
    public void The_lowest_row_that_is_reached_holds(int level, string? chosen) =>
        Assert.Equal(chosen, SpawnRules.GetCorrectSpawnPerHarmonyLevel(["5", "1 first", "1 second"], row => row[0] - '0', level));

    [Fact]
    public void Thirty_days_at_each_level_deal_what_the_tables_say_and_all_that_is_needed()
    {
        using var run = Begin();
        UnlockEverything();
        var (found, met, searched) = (new HashSet<AssetDBEntryAsset>(), new HashSet<AnimalBreed>(), new HashSet<(SpawnAreaList Area, bool IsDay)>());
        for (var level = 0; level <= Hooves.MaxLevel; level++)
        {
            Owner.Harmonies.SetLevel(Hooves, level);
            // Each level gets 60 halves, even ones day and odd ones night, so that rare items and
            // breeds have many chances to turn up.
            foreach (var isDay in Enumerable.Range(0, Days * 2).Select(half => half % 2 == 0))
            {
                var deal = Deal(isDay);
                CheckItems(deal, level, isDay);
                CheckAnimals(deal, level, isDay);
                found.UnionWith(deal.Items.Select(one => one.Item).Concat(deal.Containers.Select(one => ItemOf(one.Filled.ContainerId))));
                met.UnionWith(deal.Animals.Select(animal => animal.Breed));
                searched.UnionWith(deal.Containers.Select(one => (one.Area, isDay)));
            }
        }

        // Each container area must have been filled at least once by day and once by night, hence
        // two pairs per area.
        Assert.Equal(2 * Assets.AllOf<SpawnAreaList>().Count(area => area.SpawnerType == SpawnerType.LootContainerSpawner), searched.Count);

        // Wishes ask only for what can be found; recipes also for what is sold or never used up.
        var findable = Assets.AllOf<AssetDBEntryAsset>().Where(item => item.GetComponent<AssetDBSpawnComponent>() is { Happening: null });
        Assert.Equal(["Coins"], findable.Except(found).Select(item => item.Name));
        Assert.Empty(Assets.AllOf<AnimalBreed>().Where(breed => breed.SpawnComponent is { Activated: true }).Except(met));
    }

    [Fact]
    public void Areas_share_by_their_size_and_breeds_by_their_weight()
    {
        using var run = Begin();
        UnlockEverything();
        Owner.Harmonies.SetLevel(Hooves, 4);
        var deals = Enumerable.Range(0, 300).Select(_ => Deal(isDay: true)).ToList();
        var wool = deals.SelectMany(deal => deal.Items).Where(one => one.Item.Name == "Wool tuft").ToList();
        var bushes = deals.SelectMany(deal => deal.Containers).Where(one => ItemOf(one.Filled.ContainerId).Name == "Rustling bush").ToList();
        var shore = deals.SelectMany(deal => deal.Animals).Where(one => one.Area.Name == "Low Tidings animals").ToList();

        // Averaging ones and zeros gives the share of one area or breed, here 16 parts of 76,
        // about 0.21. Average throws on an empty list, so a thing that was never dealt fails too.
        Assert.Equal(16 / 76.0, wool.Average(one => one.Area.Name == "Upper Hum loot" ? 1 : 0), tolerance: 0.05);
        Assert.Equal(0.5, bushes.Average(one => one.Area.Name == "Mutterwood containers" ? 1 : 0), tolerance: 0.06);
        Assert.Equal(40 / 70.0, shore.Average(one => one.Breed.Name == "Tidings Pony" ? 1 : 0), tolerance: 0.05);
    }

    [Fact]
    public void Locked_areas_get_nothing_and_the_story_switches_things_on_and_off()
    {
        using var run = Begin();
        Owner.Harmonies.SetLevel(Hooves, 6);
        Assets.AllOf<SceneAsset>().ToList().ForEach(scene => Owner.Areas.Lock(scene));
        var early = Deal(isDay: true);
        var dealtTo = early.Items.Select(one => (SpawnArea)one.Area)
            .Concat(early.Containers.Select(one => one.Area)).Concat(early.Animals.Select(one => one.Area));
        Assert.All(dealtTo, area => Assert.StartsWith("Wetfoot Meadow", area.Name));

        UnlockEverything();
        // The same mark works both ways: the carrot must drop out of the deal, while the Saltway
        // Grey must come in. Twenty deals give the horse enough chances to appear.
        Owner.Spawns.AddChangedItem(Assets.Get<AssetDBEntryAsset>("Carrot").Id);
        Owner.Spawns.AddChangedItem(Assets.Get<HorseBreed>("Saltway Grey").Id);
        var later = Enumerable.Range(0, 20).Select(_ => Deal(isDay: true)).ToList();
        Assert.DoesNotContain(later.SelectMany(deal => deal.Items), one => one.Item.Name == "Carrot");
        Assert.Contains(later.SelectMany(deal => deal.Animals), one => one.Breed.Name == "Saltway Grey");
    }

    [Fact]
    public void An_item_that_is_dealt_by_itself_has_the_plans_of_its_areas_to_itself()
    {
        using var run = Begin();
        var carrot = Assets.Get<AssetDBEntryAsset>("Carrot");
        Controller.DistributeAllSpawns(outsideCamOnly: false, forceRespawn: false, forceRespawnDistribution: true);
        // The full deal comes first so that the areas already hold plans; the event must then
        // leave them with the carrot alone.
        EventManager<ItemRespawn.ItemRespawnEvent>.Invoke(new(carrot.Id));

        Assert.Equal([carrot.Id], Owner.Spawns.ConsumeGroundLootAreaSpawns(Assets.Get<SpawnAreaList>("Wetfoot Meadow loot").Id)!.ItemIds);
        Assert.DoesNotContain(carrot.Id, Owner.Spawns.GroundLootSpawners.SelectMany(record => record.ItemIds));
    }

    private static void CheckItems(Plans deal, int level, bool isDay)
    {
        var tables = Assets.Get<SpawnAssetsOnAreas>("Ground loot").SpawnAssetOnAreas.Concat(Assets.Get<SpawnAssetsOnAreas>("Traps").SpawnAssetOnAreas);
        foreach (var entry in tables.Where(entry => entry.Spawn!.Happening is null))
        {
            var (spawn, row) = (entry.Spawn!, entry.Spawn!.SpawnPerHarmonyLevels.Single());
            // Outside its level or its half of the day an item has the range zero, so none may be
            // dealt. The upper end is rounded up below because a fraction can yield one more: a
            // most of 0.25 allows 1.
            var range = level >= row.HarmonyLevel && (isDay ? spawn.Day : spawn.Night) ? row.SpawnsMinMax : Vector2.Zero;
            Assert.InRange(deal.Items.Count(one => one.Item == entry.Asset && spawn.SpawnAreas.Contains(one.Area)), range.X, MathF.Ceiling(range.Y));
        }

        Assert.All(deal.Containers, container =>
        {
            Assert.NotEmpty(container.Filled.ItemIds);
            var rows = ItemOf(container.Filled.ContainerId).GetComponent<AssetDBContainerComponent>()!.ContainerWeightPerRarities;
            Assert.All(container.Filled.ItemIds, id => Assert.Contains(ItemOf(id).Rarity, rows.Select(row => row.Rarity)));
        });
    }

    /// <summary>
    /// A promised animal may come at the wrong time of day, but area, level and activation bind it
    /// like any other. The least total rises from 15 to 24 at level 4.
    /// </summary>
    private static void CheckAnimals(Plans deal, int level, bool isDay)
    {
        Assert.InRange(deal.Animals.Count, level < 4 ? 15 : 24, 28);
        foreach (var (area, breed) in deal.Animals)
        {
            var spawn = breed.SpawnComponent!;
            Assert.True(spawn.SpawnAreas.Contains(area) && level >= spawn.SpawnWeightPerHarmonyLevels[0].HarmonyLevel, $"{breed} in {area} at {level}");
            Assert.True(spawn.Activated && ((isDay ? spawn.Day : spawn.Night) || IsPromised(breed, level)), $"{breed} at {level}, by day: {isDay}");
        }

        // CountBy adds up repeated promises, so a breed listed twice for a level must be there at
        // least twice.
        Assert.All(Promises(level).CountBy(sure => sure.AnimalBreed), sure => Assert.True(deal.Animals.Count(one => one.Breed == sure.Key) >= sure.Value));
    }

    private static bool IsPromised(AnimalBreed breed, int level) => Promises(level).Any(sure => sure.AnimalBreed == breed);

    /// <summary>
    /// Takes the rows of exactly this level; a promise made at level 1 does not carry over to level
    /// 2.
    /// </summary>
    private static IEnumerable<AnimalAssetsOnAreas.AnimalAndArea> Promises(int level) =>
        Assets.Get<AnimalAssetsOnAreas>("Wild animals").AnimalGuaranteePerLevel
            .Where(row => row.HarmonyLevel == level).SelectMany(row => row.GuranteeAnimalsWithArea);

    private static AssetDBEntryAsset ItemOf(string id) => Core.Get<AssetDBManager>()!.GetById(id)!;

    private static void UnlockEverything() => Assets.AllOf<SceneAsset>().ToList().ForEach(scene => Owner.Areas.Unlock(scene));

    /// <summary>Half a day later. Plans that were left over are thrown away first.</summary>
    private static Plans Deal(bool isDay)
    {
        TakePlans();
        // The time is pinned to 8:00 or 20:00 after the minutes have passed, so the deal sees the
        // half asked for wherever the clock has got to.
        PassMinutes(60);
        (Sky.OverrideRelativeTime, Sky.RelativeTimeOverride) = (true, new TimeManager.Time(isDay ? 8 : 20, 0));
        Controller.DistributeAllSpawns(outsideCamOnly: false, forceRespawn: false, forceRespawnDistribution: true);
        return TakePlans();
    }

    /// <summary>
    /// Empties the plans of all areas into one record. A second call without a new deal finds
    /// nothing, which lets Deal use it to discard leftovers.
    /// </summary>
    private static Plans TakePlans()
    {
        var (plans, spawns) = (new Plans([], [], []), Owner.Spawns);
        foreach (var area in Assets.AllOf<SpawnAreaList>())
        {
            var plan = spawns.ConsumeGroundLootAreaSpawns(area.Id) ?? spawns.ConsumeTrapAreaSpawns(area.Id) ?? new();
            // Ids and counters run in parallel and are spread out to one entry per piece: ids a, b
            // with counters 2, 1 become a, a, b.
            plans.Items.AddRange(plan.ItemIds.Zip(plan.ItemCounters).SelectMany(dealt => Enumerable.Repeat((area, ItemOf(dealt.First)), dealt.Second)));
            plans.Containers.AddRange(spawns.ConsumeLootContainerAreaSpawns(area.Id)?.LootContainers.Select(filled => (area, filled)) ?? []);
        }

        var breeds = Assets.AllOf<AnimalBreed>().ToDictionary(breed => breed.Id);
        foreach (var area in Assets.AllOf<AnimalAreaList>())
        {
            // Animals are planned per spawn point, and OfType drops the points that got null. The
            // query is lazy: the consuming happens inside AddRange, so it must be enumerated just
            // once.
            var ids = Enumerable.Range(0, area.SpawnPoints).Select(index => spawns.ConsumeAnimalSpawn(area.Id, index)).OfType<string>();
            plans.Animals.AddRange(ids.Select(id => (area, breeds[id])));
        }

        return plans;
    }

    private sealed record Plans(
        List<(SpawnAreaList Area, AssetDBEntryAsset Item)> Items,
        List<(SpawnAreaList Area, SpawnsModel.LootContainer Filled)> Containers,
        List<(AnimalAreaList Area, AnimalBreed Breed)> Animals);
}
