using System.Globalization;
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>Knows which boost holds at the moment: days on which friendship and harmony grow faster.</summary>
public sealed class BoostManager : Component
{
    public Dictionary<BoostType, Sprite> BoostIcons = [];

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    private Boost? _boostData;

    public bool IsActive =>
        _boostData is { } boost && _timeManager.UtcNowTicks() is var now && boost.StartDateTicks <= now && now <= boost.EndDateTicks;

    public float HarmonyMultiplier => IsActive ? _boostData!.HarmonyMultiplier : 1;

    public float FriendshipMultiplier => IsActive ? _boostData!.FriendshipMultiplier : 1;

    /// <summary>"x1.5".</summary>
    public string HarmonyMultiplierTruncString => Format(HarmonyMultiplier);

    public string FriendshipMultiplierTruncString => Format(FriendshipMultiplier);

    public bool IsBoosting => FriendshipMultiplier > 1 || HarmonyMultiplier > 1;

    /// <summary>Runs before the boost begins, too.</summary>
    public TimeSpan TimeLeft => _boostData is { } boost ? new TimeSpan(boost.EndDateTicks - _timeManager.UtcNowTicks()) : TimeSpan.Zero;

    public int DaysLeft => TimeLeft.Days;

    public string BoostEventName => _boostData is { } boost ? _localizationManager.Get(boost.Title) : "";

    public string BoostEventBody => _boostData is { } boost ? _localizationManager.Get(boost.Body) : "";

    /// <summary>Part of every start. True when the server could be asked, whether or not it knows of a boost.</summary>
    public void LoadBoostTitleData(Action<bool> onComplete)
    {
        if (_backendManager.IsConnected && _backendManager.TitleData.TryGetValue("boost", out var text))
        {
            _boostData = new Boost(JsonSerializer.Deserialize<BoostTitleData>(text)!);
        }

        onComplete(_backendManager.IsConnected);
    }

    public Sprite? GetIcon(BoostType type) => BoostIcons.GetValueOrDefault(type);

    private static string Format(float multiplier) => "x" + multiplier.ToString("0.0", CultureInfo.InvariantCulture);

    private sealed class Boost(BoostTitleData data)
    {
        public string Title => data.Title;

        public string Body => data.Body;

        public long StartDateTicks => data.StartDateTicks;

        public long EndDateTicks => data.EndDateTicks;

        public float HarmonyMultiplier { get; } = Factor(data.HarmonyMultiplier);

        public float FriendshipMultiplier { get; } = Factor(data.FriendshipMultiplier);

        /// <summary>A factor that the server leaves out boosts nothing; as 0 it would take all points away.</summary>
        private static float Factor(int percent) => percent > 0 ? percent / 100f : 1;
    }

    /// <summary>As the server writes it; factors are in per cent.</summary>
    private sealed record BoostTitleData(
        string Title, string Body, long StartDateTicks, long EndDateTicks, int HarmonyMultiplier, int FriendshipMultiplier);
}

/// <summary>What a boost makes grow faster.</summary>
public enum BoostType
{
    Harmony,
    Friendship,
}
