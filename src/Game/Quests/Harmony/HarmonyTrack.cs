namespace Bramblemane.Game;

/// <summary>One track as a row of cards, a card for each level, with a bar that runs to where the player is.</summary>
[OnRectangle]
public sealed class HarmonyTrack : Component
{
    [Authored]
    [Required]
    private Label _title = null!;

    [Authored]
    [Required]
    private Label _points = null!;

    [Authored]
    [Required]
    private Template _harmonyTrackCard = null!;

    [Authored]
    [Required]
    private Transform _content = null!;

    /// <summary>Spans from the middle of the first card to that of the last.</summary>
    [Authored]
    [Required]
    private ProgressBar _bar = null!;

    [Authored]
    [Required]
    private ScrollView _scrollRect = null!;

    /// <summary>Items need one of these to be listed.</summary>
    [Authored]
    private Tag[] _tagsAllowed = [];

    /// <summary>How much lower row and cards are on a track that brings nothing into the world.</summary>
    [Authored]
    private float _lowerWithoutSpawns = 136;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private HarmonyManager _harmonyManager = null!;

    /// <summary>From 0 to 1; 1 at the last level.</summary>
    public static float PercentOfPointsInLevel(Harmony harmony, int currentLevel, int points) => currentLevel >= harmony.MaxLevel
        ? 1
        : Math.Clamp((float)points / Math.Max(1, harmony.GetRequiredPointsByLevel(currentLevel + 1)), 0, 1);

    public void Setup(Harmony harmony)
    {
        var harmonies = _userManager.LocalUser.Harmonies;
        var (currentLevel, points) = (harmonies.Level(harmony), harmonies.Reputation(harmony));
        _title.Text = harmony.HumanName;
        _points.Text = harmonies.IsMaxLevel(harmony) ? "" : $"{points}/{harmony.GetRequiredPointsByLevel(currentLevel + 1)}";
        _bar.Value = Math.Min(1, (currentLevel + PercentOfPointsInLevel(harmony, currentLevel, points)) / Math.Max(1, harmony.MaxLevel));

        var cards = CreateLevels(harmony, currentLevel);
        LayoutSystem.Force();
        _scrollRect.ScrollToObject(cards[currentLevel].Transform);
    }

    public void Clear() => _content.DestroyCells();

    private List<HarmonyTrackCard> CreateLevels(Harmony harmony, int currentLevel)
    {
        var items = _harmonyManager.GetAllItemSpawnsPerLevel(_tagsAllowed, harmony);
        var mounts = _harmonyManager.GetAllMountSpawnsPerLevel(harmony);
        var companions = _harmonyManager.GetAllCompanionSpawnsPerLevel(harmony);
        var bannered = new HashSet<(SpeciesType, SpeciesTier)>();
        var cards = new List<HarmonyTrackCard>();
        for (var level = 0; level <= harmony.MaxLevel; level++)
        {
            var card = _harmonyTrackCard.Instantiate(_content).Require<HarmonyTrackCard>();
            var horses = mounts.GetValueOrDefault(level) ?? [];
            card.Setup(level, currentLevel < level, items.GetValueOrDefault(level) ?? [], companions.GetValueOrDefault(level) ?? [], horses);
            card.SetupRewards(harmony.GetLevelDataByLevel(level));
            if (horses is [var first, ..] && bannered.Add((first.SpeciesType, first.SpeciesTier)))
            {
                card.SetTier(first.SpeciesType, first.SpeciesTier);
            }

            cards.Add(card);
        }

        if (items.Count + mounts.Count + companions.Count == 0)
        {
            foreach (var part in cards.Select(card => card.Transform).Append(Transform).Cast<RectTransform>())
            {
                part.SizeDelta -= new Vector2(0, _lowerWithoutSpawns);
            }
        }

        return cards;
    }
}
