/*
 * Keeps the player's horses, with their friendship, foraging trips and births. The saved lists are
 * wrapped at construction into one HorseEntry per horse, which shares the saved data object, so a
 * change through an entry is a change to the save. Enter and Remove alter the entries and the
 * saved lists together, and both must keep holding the same horses. Ends of trips and emote waits
 * are stored as UTC ticks and compared with Now, so nothing has to count down. Other domains
 * follow arrivals and departures through InternalOnHorsesChanged, which is raised once the lists
 * are up to date.
 */
namespace Bramblemane.Game;

/// <summary>The player's horses in the order in which they came.</summary>
public sealed class HorsesModel
{
    public List<HorseData> Horses = [];

    /// <summary>
    /// Births are kept apart from the horses and joined to them by id, in the view's constructor
    /// and in Enter.
    /// </summary>
    public List<HorseBredData> Breds = [];

    /// <summary>The last id given out; none is given twice.</summary>
    public int NextUniqueId;

    /// <summary>The horse that is ridden; 0 or the id of a horse that has gone means none.</summary>
    public int Active;

    public int Latest;

    /// <summary>Horses the player has not looked at yet.</summary>
    public List<int> NewHorses = [];

    public sealed class HorseData
    {
        /// <summary>
        /// Ids start at 1, because Enter raises the counter before using it; that leaves 0 free to
        /// mean no horse.
        /// </summary>
        public int Id;
        public string Name = "";
        public HorseModel HorseModel = new("", new HorseDNAPair("", ""), "");
        /// <summary>
        /// The total since the beginning, not the points within the level; the level is worked out
        /// from it each time.
        /// </summary>
        public int FriendshipPoints;
        /// <summary>
        /// By emote index, the moment in UTC ticks from which the emote counts again, not the
        /// moment it was last used.
        /// </summary>
        public FriendshipTimeDictionary LastTimeEmoteFriendshipped = [];
        /// <summary>
        /// 0 means none has been drawn yet; GetPersonality then draws one.
        /// </summary>
        public int Personality;

        /// <summary>The end of the trip it is on; 0 at home.</summary>
        public long ForageAway;

        public ForageSceneType ForageScene;
        public string AssetId = "";

        /// <summary>From saves that did not know <see cref="Source"/>.</summary>
        public bool IsBought;

        public AnimalSourceType Source;
    }

    public sealed class HorseBredData
    {
        public int Id;
        public HorseGenealogy? Genealogy;
        public long CreationTimeTicks;
        public long ClaimedTimeTicks;
    }
}

public class HorsesView
{
    /// <summary>
    /// The length of a trip whose scene has no destination in the friendship manager's list.
    /// </summary>
    private const float UnknownForageMinutes = 120;

    private readonly List<HorseEntry> _entries;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private AnimalFriendshipManager _friendshipManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    protected HorsesView(HorsesModel model)
    {
        this.Inject();
        Model = model;
        // A horse whose breed is unknown becomes one of the first breed and keeps its DNA and
        // skill. Only the horse's field is replaced, so the list can be walked meanwhile.
        foreach (var horse in model.Horses.Where(horse => !_horseManager.HasBreed(horse.HorseModel.BreedId)))
        {
            horse.HorseModel = new HorseModel(_horseManager.Breeds[0].Id, horse.HorseModel.HorseDNAPair, horse.HorseModel.SkillId);
        }

        // Lifts the counter to the highest id in use: with horses 3 and 7 and a stored 5 it
        // becomes 7, and the next horse gets 8. Appending the stored value keeps the ids of
        // departed horses from coming back, and keeps Max from throwing when there are no horses.
        model.NextUniqueId = model.Horses.Select(horse => horse.Id).Append(model.NextUniqueId).Max();
        _entries = model.Horses.ConvertAll(horse => new HorseEntry(horse, model.Breds.Find(bred => bred.Id == horse.Id)));
    }

    /// <summary>All of them, foals included.</summary>
    public IReadOnlyList<HorseEntry> Befriended => _entries;

    /// <summary>
    /// Looked up on each call, so the id of a horse that has gone simply finds nothing and Remove
    /// need not reset it.
    /// </summary>
    public HorseEntry? Active => GetHorseBy(Model.Active);

    /// <summary>The one that came last, other than by birth.</summary>
    public HorseEntry? Latest => GetHorseBy(Model.Latest);

    protected HorsesModel Model { get; }

    protected List<HorseEntry> Entries => _entries;

    protected int MaxLevel => _friendshipManager.MaxLevel;

    protected long Now => _timeManager.UtcNowTicks();

    public HorseEntry? GetHorseBy(int id) => _entries.Find(entry => entry.Id == id);

    /// <summary>
    /// A horse in the world without an entry is not the player's and so not active.
    /// </summary>
    public bool IsActive(Horse horse) => horse.HorseData?.Data?.Entry is { } entry && IsActive(entry);

    public bool IsActive(HorseEntry horse) => horse == Active;

    public bool IsNew(HorseEntry horse) => Model.NewHorses.Contains(horse.Id);

    public bool IsBreedBefriended(HorseBreed breed) => GetCount(breed) > 0;

    public int GetCount(HorseBreed breed) => _entries.Count(horse => horse.HorseModel.BreedId == breed.Id);

    /// <summary>The foal that waits to be born or to get its name.</summary>
    public HorseEntry? GetUnclaimedFoal() => _entries.Find(horse => horse.Bred is { ClaimedTimeTicks: 0 });

    public int GetFriendship(HorseEntry horse) => horse.Data.FriendshipPoints;

    /// <summary>
    /// With requirements of 100 and 300, a horse with 150 points is at level 1 and 0.25 of the way
    /// to level 2.
    /// </summary>
    public (int Level, float Percent) GetFriendshipLevelAndPercent(HorseEntry horse) =>
        FriendshipLevels.At(GetFriendship(horse), _friendshipManager.FriendshipLevelRequirements);

    public ForageSceneType ForageScene(HorseEntry horse) => horse.Data.ForageScene;

    /// <summary>0 at home, -1 when the horse is back and has not been welcomed yet.</summary>
    public int MinutesUntilForageDone(HorseEntry horse)
    {
        if (horse.Data.ForageAway == 0)
        {
            return 0;
        }

        // Rounded up, so 90 seconds show as 2 minutes and a trip under way never shows 0. Once the
        // time is up the result is 0 or less, which becomes -1 to differ from a horse at home.
        var minutes = (int)Math.Ceiling(new TimeSpan(horse.Data.ForageAway - Now).TotalMinutes);
        return minutes > 0 ? minutes : -1;
    }

    /// <summary>The time until the emote makes friends again, as "hh:mm".</summary>
    public string CooldownFriendship(HorseEntry horse, int emoteIndex) =>
        horse.Data.LastTimeEmoteFriendshipped.TryGetValue(emoteIndex, out var end) ? OwnedAnimals.FormatWait(end, Now) : "99:99";

    /// <summary>Whether the emote's time has come: once a day, for a best friend too, who is still fed and ridden out.</summary>
    public bool EmoteFriendshipable(HorseEntry horse, int emoteIndex) =>
        IsDeviceClockTrusted()
        && (!horse.Data.LastTimeEmoteFriendshipped.TryGetValue(emoteIndex, out var end) || end < Now);

    /// <summary>Turning the device's clock forward must not bring the next day.</summary>
    protected bool IsDeviceClockTrusted() => _timeManager.DeviceDrift.Duration() <= TimeSpan.FromDays(1);

    protected int ForageMinutes(HorseEntry horse)
    {
        // The scene's number is the index into the destinations; outside the list the result is
        // null and the default length applies.
        var destination = _friendshipManager.ForageDestinations.ElementAtOrDefault((int)ForageScene(horse));
        var minutes = destination?.Minutes ?? UnknownForageMinutes;
        // At the highest level the trip is shortened by a fraction: 0.25 off 120 minutes leaves
        // 90.
        return GetFriendshipLevelAndPercent(horse).Level == MaxLevel
            ? (int)MathF.Round((1 - _friendshipManager.HighestLevelLesserTimePercent) * minutes)
            : (int)minutes;
    }

    /// <summary>
    /// The points at which a level begins. The first requirement belongs to level 1, hence the step
    /// back by one. A level below 0 or above the number of requirements throws.
    /// </summary>
    protected int PointsOfLevel(int level) => level == 0 ? 0 : _friendshipManager.FriendshipLevelRequirements[level - 1];
}

/// <summary>Brings horses to the player and lets them go, grow and travel.</summary>
public sealed class HorsesController(HorsesModel model, DataMonitor monitor) : HorsesView(model)
{
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<AssetDBManager> _assetManager = new();
    private readonly Injected<BoostManager> _boostManager = new();

    public delegate void OnHorsesChangedDelegate(bool added, HorseEntry entry);

    /// <summary>For the domains that keep something for each horse.</summary>
    public event OnHorsesChangedDelegate? InternalOnHorsesChanged;

    public HorseEntry Add(HorseModel horseModel, string name, bool isNew, AnimalSourceType source) => Add(horseModel, name, isNew, null, source);

    public HorseEntry Add(HorseModel horseModel, string name, bool isNew, AssetDBEntryAsset? asset, AnimalSourceType source)
    {
        // Listeners to InternalOnHorsesChanged run within this call, when the name is still empty
        // and the horse is not yet marked as new.
        var entry = Add(horseModel, asset, source);
        SetName(entry, name);
        SetAsNew(entry, isNew);
        return entry;
    }

    public HorseEntry Add(HorseModel horseModel, AssetDBEntryAsset? asset, AnimalSourceType source)
    {
        // The horse is in the lists and its skill is matched before the listeners hear of it, so
        // they can look it up by id.
        var entry = Enter(horseModel, asset, source, null);
        Model.Latest = entry.Id;
        _horseManager.Required.SyncHorseSkillLevelWithHarmony(entry);
        monitor.SetChanged();
        Report(AnalyticsConstants.Events.AnimalAction.Added, entry, GetFriendshipLevelAndPercent(entry).Level, asset);
        InternalOnHorsesChanged?.Invoke(true, entry);
        return entry;
    }

    public HorseEntry AddFoal(HorseModel horseModel, long creationTimeTicks, HorseGenealogy genealogy)
    {
        // Unlike Add, this leaves Latest alone, matches no skill and reports nothing to analytics.
        // With no source stored, HorseEntry reads it as bred from the birth record. The claim time
        // stays 0, which is how GetUnclaimedFoal finds the foal until ClaimFoal.
        var entry = Enter(horseModel, null, AnimalSourceType.None, new HorsesModel.HorseBredData
        {
            Genealogy = genealogy,
            CreationTimeTicks = creationTimeTicks,
        });
        monitor.SetChanged();
        InternalOnHorsesChanged?.Invoke(true, entry);
        return entry;
    }

    public void ClaimFoal(HorseEntry foal, string name, long claimedTimeTicks)
    {
        foal.Data.Name = name;
        // Only for horses with a birth record; others throw here. The time must not be 0, or the
        // foal still counts as unclaimed.
        foal.Bred!.Data.ClaimedTimeTicks = claimedTimeTicks;
        monitor.SetChanged();
    }

    /// <summary>Lets a horse go. If it was the active one, none is.</summary>
    public void Remove(HorseEntry horse)
    {
        // Entries are compared as objects, so one that is not in the list is turned away before
        // the saved lists are touched.
        if (!Entries.Remove(horse))
        {
            Log.E("Cant find the horse", horse.Name, "in the horse entries");
            return;
        }

        Model.Horses.Remove(horse.Data);
        Model.Breds.RemoveAll(bred => bred.Id == horse.Id);
        Model.NewHorses.Remove(horse.Id);
        monitor.SetChanged();
        // The entry still holds its data after leaving the lists, so its level and item can be
        // read here and by the listeners.
        Report(AnalyticsConstants.Events.AnimalAction.Removed, horse, GetFriendshipLevelAndPercent(horse).Level, _assetManager.Required.GetById(horse.AssetId));
        InternalOnHorsesChanged?.Invoke(false, horse);
    }

    public void SetName(HorseEntry horse, string name)
    {
        horse.Data.Name = name;
        monitor.SetChanged();
    }

    public void SetAsNew(HorseEntry horse, bool isNew)
    {
        // Keeps an id from being listed twice; the removal below takes out one only, so a second
        // would leave the horse new.
        if (IsNew(horse) == isNew)
        {
            return;
        }

        if (isNew)
        {
            Model.NewHorses.Add(horse.Id);
        }
        else
        {
            Model.NewHorses.Remove(horse.Id);
        }

        monitor.SetChanged();
    }

    public void SetNewSkill(HorseEntry horse, Skill skill)
    {
        horse.Data.HorseModel = new HorseModel(horse.HorseModel.BreedId, horse.HorseModel.HorseDNAPair, skill.Id);
        monitor.SetChanged();
    }

    /// <summary>Stores the choice only; code that also has the horse in the world calls <see cref="SetActive(Horse)"/>.</summary>
    public void SetActive(HorseEntry horse)
    {
        if (Model.Active != horse.Id)
        {
            Model.Active = horse.Id;
            monitor.SetChanged();
        }
    }

    public void SetActive(Horse horse)
    {
        var instance = horse.HorseData!.Data!;
        // Stored before the events, so handlers that read Active see this horse. The events are
        // raised even if it was active already. The horse needs its data and an entry, or this
        // throws.
        SetActive(instance.Entry!);
        EventManager<Horse.SetActiveEvent>.Invoke(new(horse));
        EventManager<Animal.ActiveChangedEvent>.Invoke(new(horse.SceneObject));
        AnalyticsHelper.Event(AnalyticsConstants.Events.HorseAction.Changed, (AnalyticsConstants.Keys.Id, instance.Breed.Id));
    }

    /// <summary>At the highest level nothing is added any more.</summary>
    public void AddFriendship(HorseEntry horse, int points, SceneObject? animal, bool ignoreBoost = false)
    {
        // Taken before the points change, because the event compares both states.
        var from = GetFriendshipLevelAndPercent(horse);
        if (from.Level == MaxLevel)
        {
            return;
        }

        var multiplier = ignoreBoost ? 1 : _boostManager.Required.FriendshipMultiplier;
        // Halves round to the even number: 3 points at a multiplier of 1.5 make 4.5 and add 4.
        var added = (int)MathF.Round(multiplier * points);
        horse.Data.FriendshipPoints += added;
        monitor.SetChanged();
        var to = GetFriendshipLevelAndPercent(horse);
        EventManager<Animal.FriendshipChanged>.Invoke(
            new(animal, from.Level, to.Level, from.Percent, to.Percent, added, to.Level == MaxLevel, multiplier > 1));
        ReportLevelUp(horse, from.Level, to.Level);
    }

    public void ForceSetFriendShipLevel(HorseEntry horse, int level, SceneObject? animal)
    {
        var from = GetFriendshipLevelAndPercent(horse).Level;
        // Puts the horse at the very start of the level, so progress within a level is lost.
        horse.Data.FriendshipPoints = PointsOfLevel(level);
        monitor.SetChanged();
        var to = GetFriendshipLevelAndPercent(horse).Level;
        EventManager<Animal.FriendshipChanged>.Invoke(new(animal, from, to, 0, 0, 0, to == MaxLevel, IsBoosting: false));
        ReportLevelUp(horse, from, to);
    }

    /// <summary>The emote makes friends again after midnight.</summary>
    public void SetLastTimeEmote(HorseEntry horse, int emoteIndex)
    {
        if (IsDeviceClockTrusted())
        {
            var device = Clock.LocalNow;
            // The time left until midnight on the device's local clock is added to the UTC time:
            // at 22:30 the emote counts again 1.5 hours after Now. That keeps the stored value
            // comparable with Now.
            horse.Data.LastTimeEmoteFriendshipped[emoteIndex] = Now + (device.Date.AddDays(1) - device).Ticks;
            monitor.SetChanged();
        }
    }

    public void ResetAllFriendshipCooldowns()
    {
        Model.Horses.ForEach(horse => horse.LastTimeEmoteFriendshipped.Clear());
        monitor.SetChanged();
    }

    public PersonalityType GetPersonality(HorseEntry horse)
    {
        // Asking can change the save, which is why this is in the controller and not in the view.
        if (horse.Data.Personality == 0)
        {
            horse.Data.Personality = OwnedAnimals.RandomPersonality();
            monitor.SetChanged();
        }

        return (PersonalityType)horse.Data.Personality;
    }

    public void GoOnForage(HorseEntry horse, int minutes, ForageSceneType scene)
    {
        // The end is stored rather than the length, so time passes for the trip while the game is
        // closed.
        horse.Data.ForageAway = Now + (minutes * TimeSpan.TicksPerMinute);
        horse.Data.ForageScene = scene;
        monitor.SetChanged();
    }

    /// <summary>Ends the trip and tells how much of it was done, from 0 to 1.</summary>
    public float ReturnForagePercent(HorseEntry horse)
    {
        // Has to be read before ForageAway is cleared. With 30 of 120 minutes left the result is
        // 0.75; a horse that is overdue has a negative remainder and is held at 1. The full length
        // is worked out from the scene and the present level, not from the minutes given to
        // GoOnForage.
        var remaining = new TimeSpan(horse.Data.ForageAway - Now).TotalMinutes;
        horse.Data.ForageAway = 0;
        monitor.SetChanged();
        return (float)Math.Clamp(1 - (remaining / ForageMinutes(horse)), 0, 1);
    }

    /// <summary>
    /// The way in for both bought horses and foals. It only fills the lists; marking the save and
    /// raising the event are left to the callers.
    /// </summary>
    private HorseEntry Enter(HorseModel horseModel, AssetDBEntryAsset? asset, AnimalSourceType source, HorsesModel.HorseBredData? bred)
    {
        var data = new HorsesModel.HorseData
        {
            Id = ++Model.NextUniqueId,
            HorseModel = horseModel,
            Personality = OwnedAnimals.RandomPersonality(),
            AssetId = asset?.Id ?? "",
            Source = source,
        };
        Model.Horses.Add(data);
        if (bred is not null)
        {
            // The birth record arrives without an id and can be matched to its horse only after
            // getting this one.
            bred.Id = data.Id;
            Model.Breds.Add(bred);
        }

        var entry = new HorseEntry(data, bred);
        Entries.Add(entry);
        return entry;
    }

    private void Report(string name, HorseEntry horse, int friendshipLevel, AssetDBEntryAsset? asset) =>
        OwnedAnimals.Report(name, "Mount", horse.HorseModel.BreedId, _horseManager.Required.GetBreedBy(horse.HorseModel.BreedId), friendshipLevel, asset);

    private static void ReportLevelUp(HorseEntry horse, int from, int to)
    {
        // A level that falls or stays is not reported, and a jump over several levels is reported
        // once, with the level reached.
        if (to > from)
        {
            AnalyticsHelper.Event(
                AnalyticsConstants.Events.AnimalFriendship.LevelUp,
                (AnalyticsConstants.Keys.Level, to),
                (AnalyticsConstants.Keys.Name, horse.HorseModel.BreedId));
        }
    }
}
