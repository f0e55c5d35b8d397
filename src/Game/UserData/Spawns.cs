/*
 * Stores what the world is filled with, in two stages that are both found by SpawnerGUID. A plan
 * is saved for an area by SavePlan and used up by the Consume methods, as a whole or, for animals,
 * one spawn point at a time. What a spawner then places is written into its own record, which
 * Current finds, creates or empties, depending on whether it belongs to the asked day and half of
 * the day. Removed thorn bushes and items with a changed default are kept in plain lists beside
 * these.
 */
namespace Bramblemane.Game;

/// <summary>
/// What the world is filled with. Plans say what an area shall get, records what each spawner has made of it; both hold
/// for one day of the game, records for one half of it.
/// </summary>
public sealed class SpawnsModel
{
    /// <summary>When the clock will have caught up with the world, whose hours a story has skipped.</summary>
    public long TicksCaughtUp;

    /// <summary>Items that are found against their own default, or not found against it.</summary>
    public List<string> ChangedActiveAsset = [];

    /// <summary>
    /// The four distributions are plans, at most one for an area in each list, as SavePlan removes
    /// the known one before it adds another.
    /// </summary>
    public List<SpawnAnimalDistribution> AnimalDistribution = [];
    public List<SpawnDistribution> GroundLootDistribution = [];
    public List<SpawnLootContainerDistribution> LootContainerDistribution = [];
    public List<SpawnDistribution> TrapDistribution = [];
    /// <summary>
    /// Bushes that were removed, each with the day and half of the day it happened.
    /// </summary>
    public List<SpawnData> ThornBushSpawners = [];
    /// <summary>
    /// From here on the records of the spawners, one list for each kind and at most one record for
    /// a spawner, since Current adds only what Find has missed.
    /// </summary>
    public List<GroundLootsSpawnData> GroundLootSpawners = [];
    public List<LootContainersSpawnData> ContainerSpawners = [];
    public List<TrapData> TrapSpawners = [];
    public List<AnimalData> AnimalSpawners = [];
    public List<TreatThiefData> TreatThiefSpawners = [];

    /// <summary>The spawner that it belongs to, and the day.</summary>
    public sealed class SpawnData
    {
        /// <summary>A spawner, an area or a thorn bush.</summary>
        public string SpawnerGUID = "";

        /// <summary>
        /// ResetSpawnDay and ResetAnimalDays write 0 here to make a record count as outdated.
        /// </summary>
        public int Day;
        public bool IsDayTime;
    }

    /// <summary>
    /// Gives plans and records the same key, so that Find and Consume work on all of them.
    /// </summary>
    public abstract class Record
    {
        public SpawnData SpawnData = new();
    }

    /// <summary>What a spawner has placed, one entry for each of its points.</summary>
    public abstract class SpawnerRecord : Record
    {
        /// <summary>
        /// Empties the record for a spawner with that many spawn points. The key, day and half of
        /// the day are not touched; Current sets those.
        /// </summary>
        internal abstract void Reset(int points);
    }

    public sealed class SpawnDistribution : Record
    {
        public List<string> ItemIds = [];
        public List<int> ItemCounters = [];
    }

    public sealed class SpawnAnimalDistribution : Record
    {
        /// <summary>
        /// Belongs by position to SpawnPointIndices: the animal at place 1 is meant for the point
        /// at place 1. Both lists must keep their order and length.
        /// </summary>
        public List<string> ItemIds = [];

        /// <summary>-1 where the animal has been placed.</summary>
        public List<int> SpawnPointIndices = [];
    }

    public sealed class SpawnLootContainerDistribution : Record
    {
        public List<LootContainer> LootContainers = [];
    }

    /// <summary>Without an id there is none.</summary>
    public sealed class LootContainer
    {
        public string ContainerId = "";
        public List<string> ItemIds = [];
        public int SoftCurrency;
        public int HardCurrency;
    }

    public abstract class ItemsRecord : SpawnerRecord
    {
        /// <summary>Empty where nothing is.</summary>
        public string[] ItemIds = [];

        /// <summary>
        /// Three points give three empty ids. The length matters, because SaveItem writes only to
        /// places that exist.
        /// </summary>
        internal override void Reset(int points) => ItemIds = [.. Enumerable.Repeat("", points)];
    }

    public sealed class GroundLootsSpawnData : ItemsRecord;

    public sealed class TrapData : ItemsRecord;

    public sealed class LootContainersSpawnData : SpawnerRecord
    {
        public List<LootContainer> LootContainers = [];

        /// <summary>
        /// The number of points is not needed, as SaveLootContainer lengthens the list when it has
        /// to.
        /// </summary>
        internal override void Reset(int points) => LootContainers = [];
    }

    public sealed class AnimalData : SpawnerRecord
    {
        public string Id = "";
        public HorseDNAPair? dnaPair;
        public string SkillId = "";
        public int StartingState;

        /// <summary>0 while nobody has befriended it.</summary>
        public long BefriendedTimeTicks;

        /// <summary>
        /// One spawner holds one animal, so the points do not matter. Every field must be named
        /// here, or a new animal would inherit it from the last.
        /// </summary>
        internal override void Reset(int points) => (Id, dnaPair, SkillId, StartingState, BefriendedTimeTicks) = ("", null, "", 0, 0);
    }

    public sealed class TreatThiefData : SpawnerRecord
    {
        public string Id = "";

        internal override void Reset(int points) => Id = "";
    }
}

public class SpawnsView(SpawnsModel model)
{
    public long TicksCaughtUp => model.TicksCaughtUp;

    public IReadOnlyList<SpawnsModel.SpawnData> ThornBushSpawners => model.ThornBushSpawners;

    /// <summary>
    /// This and the lists below are the model's own, so whoever changes them changes the save and
    /// has to see to the monitor.
    /// </summary>
    public List<SpawnsModel.GroundLootsSpawnData> GroundLootSpawners => model.GroundLootSpawners;

    public List<SpawnsModel.LootContainersSpawnData> ContainerSpawners => model.ContainerSpawners;

    public List<SpawnsModel.TrapData> TrapSpawners => model.TrapSpawners;

    public List<SpawnsModel.AnimalData> AnimalSpawners => model.AnimalSpawners;

    public List<SpawnsModel.TreatThiefData> TreatThiefSpawners => model.TreatThiefSpawners;

    public IReadOnlyList<string> ChangedActiveAssets => model.ChangedActiveAsset;

    protected SpawnsModel Model => model;

    /// <summary>
    /// The lookups by spawner do not check the day: the record may be of an earlier one, so compare
    /// its SpawnData where that matters. Null when the spawner has none.
    /// </summary>
    public SpawnsModel.GroundLootsSpawnData? GetGroundLootSpawnerData(SpawnerBase spawner) => Find(model.GroundLootSpawners, spawner.GUID);

    public SpawnsModel.LootContainersSpawnData? GetContainerSpawnerData(SpawnerBase spawner) => Find(model.ContainerSpawners, spawner.GUID);

    public SpawnsModel.TrapData? GetTrapData(SpawnerBase spawner) => Find(model.TrapSpawners, spawner.GUID);

    public SpawnsModel.AnimalData? GetHorseData(SpawnerBase spawner) => Find(model.AnimalSpawners, spawner.GUID);

    public SpawnsModel.TreatThiefData? GetTreatThiefData(SpawnerBase spawner) => Find(model.TreatThiefSpawners, spawner.GUID);

    public bool HasItemChangedActive(string itemId) => model.ChangedActiveAsset.Contains(itemId);

    /// <summary>A plan is carried out once, so asking takes it away.</summary>
    public SpawnsModel.SpawnDistribution? ConsumeGroundLootAreaSpawns(string areaGuid) => Consume(model.GroundLootDistribution, areaGuid);

    public SpawnsModel.SpawnDistribution? ConsumeTrapAreaSpawns(string areaGuid) => Consume(model.TrapDistribution, areaGuid);

    public SpawnsModel.SpawnLootContainerDistribution? ConsumeLootContainerAreaSpawns(string areaGuid) => Consume(model.LootContainerDistribution, areaGuid);

    /// <summary>The animal planned for that point of the area, once.</summary>
    public string? ConsumeAnimalSpawn(string areaGuid, int spawnIndex)
    {
        foreach (var plan in model.AnimalDistribution.Where(plan => plan.SpawnData.SpawnerGUID == areaGuid))
        {
            // With animals [a, b] for points [4, 7], asking for 7 gives position 1, returns b and
            // leaves [4, -1]; asking again gives null. The index must not be negative, as -1 would
            // match a place already used.
            var position = plan.SpawnPointIndices.IndexOf(spawnIndex);
            if (position >= 0)
            {
                // Crossed off and not removed, so that the other animals keep their positions.
                plan.SpawnPointIndices[position] = -1;
                return plan.ItemIds[position];
            }
        }

        // No plan for the area, or none of its animals is meant for this point.
        return null;
    }

    protected static T? Find<T>(List<T> records, string guid)
        where T : SpawnsModel.Record => records.Find(record => record.SpawnData.SpawnerGUID == guid);

    /// <summary>
    /// Returns the record after taking it out of the list, so a second call with the same guid
    /// finds nothing; null when there was none.
    /// </summary>
    protected static T? Consume<T>(List<T> records, string guid)
        where T : SpawnsModel.Record
    {
        var record = Find(records, guid);
        if (record is not null)
        {
            records.Remove(record);
        }

        return record;
    }
}

/// <summary>Remembers what the world is filled with, so that it is the same when the player comes back.</summary>
public sealed class SpawnsController(SpawnsModel model, DataMonitor monitor) : SpawnsView(model)
{
    public void SetTicksCaughtUp(long ticks)
    {
        Model.TicksCaughtUp = ticks;
        monitor.SetChanged();
    }

    /// <summary>Gives the spawner an empty record, in place of any it had.</summary>
    public void AddSpawnerData(SpawnerBase spawner, int day, bool isDayTime)
    {
        // Sets the day of a known record to 0, so that the next line sees another day and empties
        // it. Without this, a record of the same half of the day would be kept with its contents.
        // It relies on the day passed in not being 0.
        ResetSpawnDay(spawner);
        UpdateSpawnerData(spawner, day, isDayTime);
    }

    /// <summary>The spawner's record, emptied if it was of another half of a day. Null for kinds of spawner that keep none.</summary>
    public SpawnsModel.SpawnerRecord? UpdateSpawnerData(SpawnerBase spawner, int day, bool isDayTime) => spawner switch
    {
        GroundLootSpawner => Current(Model.GroundLootSpawners, spawner, day, isDayTime),
        LootContainerSpawner => Current(Model.ContainerSpawners, spawner, day, isDayTime),
        TrapSpawner => Current(Model.TrapSpawners, spawner, day, isDayTime),
        HorseSpawner => Current(Model.AnimalSpawners, spawner, day, isDayTime),
        TreatThiefSpawner => Current(Model.TreatThiefSpawners, spawner, day, isDayTime),
        _ => null,
    };

    /// <summary>
    /// Takes the whole record away, whereas ResetSpawnDay only outdates it. The next write for this
    /// spawner creates a new one.
    /// </summary>
    public void RemoveGroundLootSpawnerData(SpawnerBase spawner) => Consume(Model.GroundLootSpawners, spawner.GUID);

    public void RemoveContainerSpawnerData(SpawnerBase spawner) => Consume(Model.ContainerSpawners, spawner.GUID);

    public void RemoveTrapData(SpawnerBase spawner) => Consume(Model.TrapSpawners, spawner.GUID);

    public void RemoveHorseData(SpawnerBase spawner) => Consume(Model.AnimalSpawners, spawner.GUID);

    public void RemoveTreatThiefData(SpawnerBase spawner) => Consume(Model.TreatThiefSpawners, spawner.GUID);

    /// <summary>Whatever the spawner placed before counts as being of another day.</summary>
    public void ResetSpawnDay(SpawnerBase spawner)
    {
        // The contents stay readable for now; they are cleared when Current is next asked for a
        // different day than 0.
        foreach (var record in RecordsOf(spawner))
        {
            record.SpawnData.Day = 0;
            monitor.SetChanged();
        }
    }

    /// <summary>The same for every wild animal, wherever it lives.</summary>
    public void ResetAnimalDays()
    {
        Model.AnimalSpawners.ForEach(record => record.SpawnData.Day = 0);
        monitor.SetChanged();
    }

    /// <summary>
    /// Current runs before the write and may empty the record, so the first item of a new half day
    /// clears those of the last.
    /// </summary>
    public void SaveGroundLootSpawnedItem(SpawnerBase spawner, int index, string itemId, int day, bool isDayTime) =>
        SaveItem(Current(Model.GroundLootSpawners, spawner, day, isDayTime), index, itemId);

    public void SaveTrapSpawnedItem(SpawnerBase spawner, int index, string spawnedTrapId, int day, bool isDayTime) =>
        SaveItem(Current(Model.TrapSpawners, spawner, day, isDayTime), index, spawnedTrapId);

    public void SaveLootContainer(SpawnerBase spawner, int index, SpawnsModel.LootContainer container, int day, bool isDayTime)
    {
        var containers = Current(Model.ContainerSpawners, spawner, day, isDayTime).LootContainers;

        // The spawner may not have filled the places before this one yet.
        while (containers.Count <= index)
        {
            // Saving at index 2 into an empty list adds three containers without an id, of which
            // the last is replaced below; the first two read as none.
            containers.Add(new SpawnsModel.LootContainer());
        }

        containers[index] = container;
    }

    public void SetSpawnedAnimal(
        SpawnerBase spawner, string id, HorseDNAPair? dnaPair, string skillId, int startingState, int day, bool isDayTime, long befriendedTimeTicks)
    {
        // Must come before the fields are set, since it resets them when the record is of another
        // half of a day. It also marks the save.
        var record = Current(Model.AnimalSpawners, spawner, day, isDayTime);
        record.Id = id;
        record.dnaPair = dnaPair;
        record.SkillId = skillId;
        record.StartingState = startingState;
        record.BefriendedTimeTicks = befriendedTimeTicks;
    }

    public void SetSpawnedTreatThief(SpawnerBase spawner, string id, int day, bool isDayTime) =>
        Current(Model.TreatThiefSpawners, spawner, day, isDayTime).Id = id;

    public void SetHorseSpawnBefriendedTime(SpawnerBase spawner, long ticks)
    {
        // Goes past Current on purpose of the data: the time is added to the animal that is there,
        // whatever its day, and nothing is emptied. Without a record nothing happens.
        if (GetHorseData(spawner) is { } record)
        {
            record.BefriendedTimeTicks = ticks;
            monitor.SetChanged();
        }
    }

    /// <summary>An area keeps the plan of its day. A forced one replaces it and gives way to the next.</summary>
    public void SaveAnimalSpawnDistribution(
        string areaGuid, List<string> itemIds, List<int> spawnPointIndices, int day, bool isDayTime, bool forceRespawn) =>
        SavePlan(Model.AnimalDistribution, new() { ItemIds = itemIds, SpawnPointIndices = spawnPointIndices }, areaGuid, day, isDayTime, forceRespawn);

    /// <summary>
    /// This and the other plan savers differ only in list and contents; SavePlan decides whether
    /// the new plan is kept. The lists passed in are stored themselves, not copied.
    /// </summary>
    public void SaveGroundLootSpawnDistribution(
        string areaGuid, List<string> itemIds, List<int> itemCounters, int day, bool isDayTime, bool forceRespawn) =>
        SavePlan(Model.GroundLootDistribution, new() { ItemIds = itemIds, ItemCounters = itemCounters }, areaGuid, day, isDayTime, forceRespawn);

    public void SaveTrapSpawnDistribution(
        string areaGuid, List<string> itemIds, List<int> itemCounters, int day, bool isDayTime, bool forceRespawn) =>
        SavePlan(Model.TrapDistribution, new() { ItemIds = itemIds, ItemCounters = itemCounters }, areaGuid, day, isDayTime, forceRespawn);

    public void SaveLootContainerSpawnDistribution(
        string areaGuid, List<SpawnsModel.LootContainer> lootContainers, int day, bool isDayTime, bool forceRespawn) =>
        SavePlan(Model.LootContainerDistribution, new() { LootContainers = lootContainers }, areaGuid, day, isDayTime, forceRespawn);

    public void SaveThornBushRemoved(string id, int day, bool isDayTime)
    {
        // Adds without looking for an earlier entry of the same bush, which is why
        // RemoveThornBushSpawnData removes all that match.
        Model.ThornBushSpawners.Add(new SpawnsModel.SpawnData { SpawnerGUID = id, Day = day, IsDayTime = isDayTime });
        monitor.SetChanged();
    }

    public void RemoveThornBushSpawnData(string id)
    {
        if (Model.ThornBushSpawners.RemoveAll(bush => bush.SpawnerGUID == id) > 0)
        {
            monitor.SetChanged();
        }
    }

    /// <summary>Takes an item away wherever it lies.</summary>
    public void RemoveGroundLootSpawnerItems(string itemId)
    {
        // The arrays are those of the records, so writing into them changes the saved data
        // directly.
        foreach (var items in Model.GroundLootSpawners.Select(record => record.ItemIds))
        {
            for (var index = 0; index < items.Length; index++)
            {
                // The place is emptied and not cut out, because its index is that of the spawn
                // point.
                items[index] = items[index] == itemId ? "" : items[index];
            }
        }

        monitor.SetChanged();
    }

    public void AddChangedItem(string itemId)
    {
        // Keeps each id in the list once, so that the single Remove in RemoveChangedItem is
        // enough.
        if (!HasItemChangedActive(itemId))
        {
            Model.ChangedActiveAsset.Add(itemId);
            monitor.SetChanged();
        }
    }

    public void RemoveChangedItem(string itemId)
    {
        if (Model.ChangedActiveAsset.Remove(itemId))
        {
            monitor.SetChanged();
        }
    }

    private static void SaveItem(SpawnsModel.ItemsRecord record, int index, string itemId)
    {
        // The array has the length that the spawner had in points at the last reset. An index past
        // it is ignored: with three places, index 3 writes nothing.
        if (index < record.ItemIds.Length)
        {
            record.ItemIds[index] = itemId;
        }
    }

    /// <summary>
    /// Looks in all five lists by GUID, whatever the kind of the spawner, and OfType leaves out the
    /// lookups that gave null.
    /// </summary>
    private IEnumerable<SpawnsModel.SpawnerRecord> RecordsOf(SpawnerBase spawner) =>
        new SpawnsModel.SpawnerRecord?[]
        {
            GetGroundLootSpawnerData(spawner), GetContainerSpawnerData(spawner), GetTrapData(spawner), GetHorseData(spawner), GetTreatThiefData(spawner),
        }.OfType<SpawnsModel.SpawnerRecord>();

    /// <summary>The spawner's record, emptied if it was of another half of a day. Callers are about to write into it.</summary>
    private T Current<T>(List<T> records, SpawnerBase spawner, int day, bool isDayTime)
        where T : SpawnsModel.SpawnerRecord, new()
    {
        // Marked before anything is written and even if the record is still current, because the
        // callers write into the result without marking it themselves.
        monitor.SetChanged();
        var record = Find(records, spawner.GUID);
        if (record is null)
        {
            record = new T();
            record.SpawnData.SpawnerGUID = spawner.GUID;
            records.Add(record);
        }
        else if (record.SpawnData.Day == day && record.SpawnData.IsDayTime == isDayTime)
        {
            // Same day and same half: what was placed so far stays, so several items can be saved
            // one after another.
            return record;
        }

        record.SpawnData.Day = day;
        record.SpawnData.IsDayTime = isDayTime;
        // Reached by new and by outdated records alike. A record of day 4 asked for on day 5, or
        // one of the day asked for at night, loses its contents here.
        record.Reset(spawner.SpawnPoints.Count);
        return record;
    }

    private void SavePlan<T>(List<T> plans, T plan, string areaGuid, int day, bool isDayTime, bool forceRespawn)
        where T : SpawnsModel.Record
    {
        if (Find(plans, areaGuid) is { } known)
        {
            // Only the day is compared and not its half, so a plan made by day also holds for the
            // night of that day.
            if (known.SpawnData.Day == day && !forceRespawn)
            {
                return;
            }

            plans.Remove(known);
        }

        // A forced plan on day 5 is stored as of day 4. The next unforced plan for day 5 therefore
        // finds 4, does not return early and replaces it; an unforced plan stored as 5 would have
        // stayed.
        plan.SpawnData = new SpawnsModel.SpawnData { SpawnerGUID = areaGuid, Day = forceRespawn ? day - 1 : day, IsDayTime = isDayTime };
        plans.Add(plan);
        monitor.SetChanged();
    }
}
