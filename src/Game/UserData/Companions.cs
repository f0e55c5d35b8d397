/*
 * Keeps the player's companions: which there are, which is active, how friendly each is and when
 * it returns from a trip. Each CompanionEntry wraps one data object of the saved model, so a
 * change through the entry is a change to the save. The view repairs the loaded model and answers
 * questions; the controller makes the changes and reports them to the monitor. The model's list
 * and Entries must gain and lose companions together, which Add and Remove see to before they
 * raise InternalOnCompanionsChanged for other domains.
 */
namespace Bramblemane.Game;

/// <summary>The player's companions in the order in which they came. Their ids have nothing to do with those of horses.</summary>
public sealed class CompanionsModel
{
    public List<CompanionData> Companions = [];

    /// <summary>The last id given out; none is given twice.</summary>
    public int NextUniqueId;

    /// <summary>
    /// An id, with 0 for none. Remove leaves it as it is; the id then matches no entry, and the
    /// view's Active gives null.
    /// </summary>
    public int Active;

    public int Latest;

    public List<int> NewCompanions = [];

    public sealed class CompanionData
    {
        public CompanionModel CompanionModel = new("", "");
        public int Id;
        public string Name = "";
        public int FriendshipPoints;
        /// <summary>
        /// By emote index, the ticks at which the emote's cooldown ends, not when it was last used.
        /// </summary>
        public FriendshipTimeDictionary LastTimeEmoteFriendshipped = [];
        public int Personality;

        /// <summary>The end of the trip it is on; 0 at home.</summary>
        public long ForageAway;

        public string AssetId = "";
        public AnimalSourceType Source;
    }
}

/// <summary>One of the player's companions. There is one of these for each, for the whole run, so they are compared as objects.</summary>
public sealed class CompanionEntry
{
    internal CompanionEntry(CompanionsModel.CompanionData data) => Data = data;

    public int Id => Data.Id;

    public string Name => Data.Name;

    /// <summary>The item it was bought or given as; empty without one.</summary>
    public string AssetId => Data.AssetId;

    public CompanionModel CompanionModel => Data.CompanionModel;

    public AnimalSourceType Source => Data.Source;

    internal CompanionsModel.CompanionData Data { get; }
}

public class CompanionsView
{
    [Inject]
    private CompanionManager _companionManager = null!;

    /// <summary>
    /// Inject comes first, as the repair needs the companion manager. A companion whose breed the
    /// manager does not have gets the first breed and keeps its skill.
    /// </summary>
    protected CompanionsView(CompanionsModel model)
    {
        this.Inject();
        Model = model;
        foreach (var companion in model.Companions.Where(companion => !_companionManager.HasBreed(companion.CompanionModel.BreedId)))
        {
            companion.CompanionModel = new CompanionModel(_companionManager.Breeds[0].Id, companion.CompanionModel.SkillId);
        }

        // Raises the counter to the highest id in use, so that Add cannot give one twice: ids 3
        // and 7 with a counter of 5 make it 7, and the next is 8. Appending the counter also keeps
        // Max from failing on an empty list.
        model.NextUniqueId = model.Companions.Select(companion => companion.Id).Append(model.NextUniqueId).Max();
        Entries = model.Companions.ConvertAll(companion => new CompanionEntry(companion));
    }

    public IReadOnlyList<CompanionEntry> Befriended => Entries;

    public CompanionEntry? Active => GetCompanionBy(Model.Active);

    public CompanionEntry? Latest => GetCompanionBy(Model.Latest);

    protected CompanionsModel Model { get; }

    protected List<CompanionEntry> Entries { get; }

    public CompanionEntry? GetCompanionBy(int id) => Entries.Find(entry => entry.Id == id);

    public bool IsActive(CompanionEntry companion) => companion == Active;

    public bool IsActive(CompanionBreed breed) => Entries.Find(companion => IsOf(companion, breed)) is { } first && IsActive(first);

    public bool IsNew(CompanionEntry companion) => Model.NewCompanions.Contains(companion.Id);

    public bool IsBreedBefriended(CompanionBreed breed) => GetCount(breed) > 0;

    public int GetCount(CompanionBreed breed) => Entries.Count(companion => IsOf(companion, breed));

    private static bool IsOf(CompanionEntry companion, CompanionBreed breed) => companion.CompanionModel.BreedId == breed.Id;
}

/// <summary>Brings companions to the player and lets them go, grow and travel. Nothing happens for an id that is not known.</summary>
public sealed class CompanionsController(CompanionsModel model, DataMonitor monitor) : CompanionsView(model)
{
    /// <summary>
    /// Compared with the total of points, not with those since the last level: at 1201 an emote may
    /// still add friendship, at 1202 no more.
    /// </summary>
    private static readonly int[] LevelRequirements = [72, 252, 502, 802, 1202];
    private static readonly TimeSpan EmoteCooldown = TimeSpan.FromHours(20);

    private readonly Injected<CompanionManager> _companionManager = new();
    private readonly Injected<AssetDBManager> _assetManager = new();

    public delegate void OnCompanionsChangedDelegate(bool added, CompanionEntry entry);

    /// <summary>For domains that store something for each companion.</summary>
    public event OnCompanionsChangedDelegate? InternalOnCompanionsChanged;

    public IReadOnlyList<int> FriendshipLevelRequirements => LevelRequirements;

    public (int Level, float Percent) GetFriendshipLevelAndPercent(int id) =>
        Find(id) is { } data ? FriendshipLevels.At(data.FriendshipPoints, LevelRequirements) : default;

    public int GetFriendship(int id) => Find(id)?.FriendshipPoints ?? 0;

    /// <summary>
    /// Checks neither the cooldown nor the highest level; EmoteFriendshipable answers that
    /// beforehand. What is stored is the end of the wait: an emote at 10:00 has to wait until 6:00
    /// on the next day.
    /// </summary>
    public void AddFriendship(int id, int points, int emoteIndex, DateTime time)
    {
        if (Find(id) is { } data)
        {
            data.FriendshipPoints += points;
            data.LastTimeEmoteFriendshipped[emoteIndex] = (time + EmoteCooldown).Ticks;
            monitor.SetChanged();
        }
    }

    /// <summary>
    /// An emote without an entry has no wait. The comparison is strict, so at the very tick where
    /// the cooldown ends it is still refused.
    /// </summary>
    public bool EmoteFriendshipable(int id, int emoteIndex, DateTime time) =>
        Find(id) is { } data
        && data.FriendshipPoints < LevelRequirements[^1]
        && (!data.LastTimeEmoteFriendshipped.TryGetValue(emoteIndex, out var end) || end < time.Ticks);

    /// <summary>The time until the emote makes friends again, as "hh:mm".</summary>
    public string CooldownFriendship(int id, int emoteIndex, DateTime time) =>
        Find(id)?.LastTimeEmoteFriendshipped.TryGetValue(emoteIndex, out var end) == true ? OwnedAnimals.FormatWait(end, time.Ticks) : "00:00";

    /// <summary>
    /// Asking can change the save: a companion with personality 0 gets a random one, which is
    /// stored so that later calls agree. An unknown id gives NotSet and stores nothing.
    /// </summary>
    public PersonalityType GetPersonality(int id)
    {
        if (Find(id) is not { } data)
        {
            return PersonalityType.NotSet;
        }

        if (data.Personality == 0)
        {
            data.Personality = OwnedAnimals.RandomPersonality();
            monitor.SetChanged();
        }

        return (PersonalityType)data.Personality;
    }

    /// <summary>
    /// Stores the moment of return, not the duration, so MinutesUntilForageDone has to be asked
    /// with a time from the same clock.
    /// </summary>
    public void GoOnForage(int id, int hours, DateTime time) => SetForageAway(id, time.AddHours(hours).Ticks);

    public void ReturnForage(int id) => SetForageAway(id, 0);

    /// <summary>0 at home, -1 when it is back and has not been welcomed yet.</summary>
    public int MinutesUntilForageDone(int id, DateTime time)
    {
        if (Find(id) is not { ForageAway: > 0 } data)
        {
            return 0;
        }

        // The sign is tested before rounding, so a trip that ended ten seconds ago gives -1 and
        // not 0. Math.Round takes halves to the even number: 2.5 minutes give 2, 3.5 give 4.
        var minutes = new TimeSpan(data.ForageAway - time.Ticks).TotalMinutes;
        return minutes < 0 ? -1 : (int)Math.Round(minutes);
    }

    public CompanionEntry Add(CompanionModel companionModel, string name, bool isNew, AnimalSourceType source) =>
        Add(companionModel, name, isNew, null, source);

    public CompanionEntry Add(CompanionModel companionModel, string name, bool isNew, AssetDBEntryAsset? asset, AnimalSourceType source)
    {
        var entry = Add(companionModel, asset, source);
        SetName(entry, name);
        SetAsNew(entry, isNew);
        return entry;
    }

    public CompanionEntry Add(CompanionModel companionModel, AssetDBEntryAsset? asset, AnimalSourceType source)
    {
        var entry = new CompanionEntry(new CompanionsModel.CompanionData
        {
            CompanionModel = companionModel,
            Id = ++Model.NextUniqueId,
            Personality = OwnedAnimals.RandomPersonality(),
            AssetId = asset?.Id ?? "",
            Source = source,
        });
        Model.Companions.Add(entry.Data);
        Model.Latest = entry.Id;
        // The entry must be listed before the calls that follow: Report looks up its friendship
        // level there, and handlers of the event can then find it by id.
        Entries.Add(entry);
        _companionManager.Required.SyncCompanionSkillLevelWithHarmony(entry);
        monitor.SetChanged();
        Report(AnalyticsConstants.Events.AnimalAction.Added, entry, asset);
        InternalOnCompanionsChanged?.Invoke(true, entry);
        return entry;
    }

    public void Remove(CompanionEntry companion)
    {
        // Compares by object, so removing the same companion a second time only logs an error and
        // raises no event.
        if (!Entries.Remove(companion))
        {
            Log.E("Cant find the companion", companion.Name, "in the companion entries");
            return;
        }

        Report(AnalyticsConstants.Events.AnimalAction.Removed, companion, _assetManager.Required.GetById(companion.AssetId));
        Model.Companions.Remove(companion.Data);
        Model.NewCompanions.Remove(companion.Id);
        monitor.SetChanged();
        InternalOnCompanionsChanged?.Invoke(false, companion);
    }

    public void SetName(CompanionEntry companion, string name)
    {
        companion.Data.Name = name;
        monitor.SetChanged();
    }

    public void SetAsNew(CompanionEntry companion, bool isNew)
    {
        // Taken out first, so that the id stands in the list at most once even when it is set as
        // new twice.
        Model.NewCompanions.Remove(companion.Id);
        if (isNew)
        {
            Model.NewCompanions.Add(companion.Id);
        }

        monitor.SetChanged();
    }

    public void SetNewSkill(CompanionEntry companion, Skill skill)
    {
        companion.Data.CompanionModel = new CompanionModel(companion.CompanionModel.BreedId, skill.Id);
        monitor.SetChanged();
    }

    public void ClearActive()
    {
        Model.Active = 0;
        monitor.SetChanged();
    }

    public void SetActive(CompanionEntry companion)
    {
        // Choosing the active companion again neither marks the save as changed nor sends an
        // analytics event.
        if (Model.Active != companion.Id)
        {
            Model.Active = companion.Id;
            monitor.SetChanged();
            AnalyticsHelper.Event(AnalyticsConstants.Events.CompanionAction.Changed, (AnalyticsConstants.Keys.Id, companion.Id));
        }
    }

    /// <summary>
    /// Null for an unknown id, which the callers turn into doing nothing or into a default such as
    /// 0.
    /// </summary>
    private CompanionsModel.CompanionData? Find(int id) => GetCompanionBy(id)?.Data;

    private void SetForageAway(int id, long ticks)
    {
        if (Find(id) is { } data)
        {
            data.ForageAway = ticks;
            monitor.SetChanged();
        }
    }

    private void Report(string name, CompanionEntry companion, AssetDBEntryAsset? asset)
    {
        var breedId = companion.CompanionModel.BreedId;
        OwnedAnimals.Report(name, "Companion", breedId, _companionManager.Required.GetBreedBy(breedId), GetFriendshipLevelAndPercent(companion.Id).Level, asset);
    }
}
