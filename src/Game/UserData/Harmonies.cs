using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>How far the player is on each harmony track, by the id of the track.</summary>
public sealed class HarmoniesModel
{
    /// <summary>Running totals of older saves; they are read once, to carry the player over.</summary>
    public HarmonyReputationDictionary Reputation = [];

    public HarmonyLevelReputationDictionary LevelAndReputationDictionary = [];

    /// <summary>Levels that were reached and whose rewards have not been given yet.</summary>
    public List<DueGift> DueGifts = [];

    public sealed class DueGift
    {
        public string HarmonyId = "";
        public int Level;
    }
}

public sealed class HarmonyReputationDictionary : SerializableDictionary<string, int>;

public sealed class HarmonyLevelReputationDictionary : SerializableDictionary<string, LevelAndReputation>;

public sealed class LevelAndReputation
{
    /// <summary>The points gathered since the level was reached.</summary>
    public int Reputation;

    public int Level;
}

public class HarmoniesView(HarmoniesModel model)
{
    protected HarmoniesModel Model => model;

    public int Reputation(Harmony harmony) => Reputation(harmony.Id);

    public int Reputation(string harmonyId) => model.LevelAndReputationDictionary.GetValueOrDefault(harmonyId)?.Reputation ?? 0;

    /// <summary>The top one on a track that has fewer levels than it had when the player got there.</summary>
    public int Level(Harmony harmony) => Math.Min(model.LevelAndReputationDictionary.GetValueOrDefault(harmony.Id)?.Level ?? 0, harmony.MaxLevel);

    public bool IsMaxLevel(Harmony harmony) => Level(harmony) == harmony.MaxLevel;

    public IReadOnlyList<HarmoniesModel.DueGift> DueGifts => model.DueGifts;

    public bool IsGiftDue(Harmony harmony, int level) => model.DueGifts.Exists(gift => gift.HarmonyId == harmony.Id && gift.Level == level);
}

/// <summary>Moves the player along the harmony tracks and raises the events about it.</summary>
public sealed class HarmoniesController : HarmoniesView
{
    private readonly Injected<BackendManager> _backendManager = new();
    private readonly DataMonitor _monitor;

    public HarmoniesController(HarmoniesModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        foreach (var oldLevels in Assets.AllOf<OldHarmonyLevelDataContainer>())
        {
            CarryOver(oldLevels);
        }
    }

    /// <summary>One level at most is gained at a time; what is left over counts towards the next.</summary>
    public void AddReputation(Harmony harmony, int points)
    {
        var level = Level(harmony);
        if (level == harmony.MaxLevel)
        {
            return;
        }

        var total = Reputation(harmony) + points;
        var required = harmony.GetRequiredPointsByLevel(level + 1);
        if (total >= required)
        {
            level++;
            total = level == harmony.MaxLevel ? 0 : total - required;
        }

        Set(harmony, level, total);
    }

    /// <summary>For testers. One level at most is lost at a time.</summary>
    public void RemoveReputation(Harmony harmony, int points)
    {
        var level = Level(harmony);
        var total = Reputation(harmony) - points;
        if (total < 0 && level > 0)
        {
            total += harmony.GetRequiredPointsByLevel(level);
            level--;
        }

        Set(harmony, level, Math.Max(total, 0));
    }

    public void SetLevel(Harmony harmony, int level)
    {
        level = Math.Clamp(level, 0, harmony.MaxLevel);
        if (level != Level(harmony))
        {
            Set(harmony, level, 0);
        }
    }

    public void SetGiftDue(Harmony harmony, int level, bool isDue)
    {
        Model.DueGifts.RemoveAll(gift => gift.HarmonyId == harmony.Id && gift.Level == level);
        if (isDue)
        {
            Model.DueGifts.Add(new() { HarmonyId = harmony.Id, Level = level });
        }

        _monitor.SetChanged();
    }

    private void CarryOver(OldHarmonyLevelDataContainer oldLevels)
    {
        var id = oldLevels.Harmony!.Id;
        if (!Model.LevelAndReputationDictionary.ContainsKey(id) && Model.Reputation.TryGetValue(id, out var total))
        {
            var (level, points) = oldLevels.GetLevelAndReputation(total);
            Model.LevelAndReputationDictionary[id] = new LevelAndReputation { Level = level, Reputation = points };
            _monitor.SetChanged();
        }
    }

    private void Set(Harmony harmony, int level, int points)
    {
        var (previousLevel, previousPoints) = (Level(harmony), Reputation(harmony));
        Model.LevelAndReputationDictionary[harmony.Id] = new LevelAndReputation { Level = level, Reputation = points };
        _monitor.SetChanged();
        AnalyticsHelper.SetProperty(Property.HarmonyPoints, points.ToString(CultureInfo.InvariantCulture));
        EventManager<Harmony.PointsChangedEvent>.Invoke(new(harmony, previousPoints, points));
        if (level != previousLevel)
        {
            FireLevelChangeEvents(harmony, previousLevel, level);
        }
    }

    private void FireLevelChangeEvents(Harmony harmony, int previousLevel, int currentLevel)
    {
        if (_backendManager.Get is { IsConnected: true } backend)
        {
            backend.SetHarmonyLevelStatistic(harmony, currentLevel);
        }

        EventManager<Harmony.LevelChangedEvent>.Invoke(new(harmony, previousLevel, currentLevel));
        AnalyticsHelper.SetProperty(Property.HarmonyLevel, currentLevel.ToString(CultureInfo.InvariantCulture));
        AnalyticsHelper.Event(
            Events.Harmony.LevelChanged,
            (Keys.Id, harmony.Id),
            (Keys.Value, currentLevel));
        if (currentLevel is <= 10 or 15)
        {
            AnalyticsHelper.Attribution(FormattableString.Invariant($"{Events.Harmony.LevelUp}{currentLevel}"));
        }
    }
}
