/*
 * Takes the level's data and writes the labels in Setup, then lets Initialize create an entry for
 * each reward and start the reward sequence. Setup has to run first, because Initialize reads the
 * track, level and data it stores. The sequence receives a check for the finished fade, the
 * banner's fade-out and Close, and so decides when the window goes away.
 */
namespace Bramblemane.Game;

/// <summary>Shows the rewards of a harmony level as a gift box. They have been credited before it opens.</summary>
public sealed class HarmonyLevelUpGiftWindow : Window
{
    [Authored]
    private float _windowFadeInTime = 0.4f;

    [Authored]
    private float _popoutTime = 0.35f;

    [Sibling]
    private UIItemRewardSequence _rewardSequence = null!;

    [Authored]
    [Required]
    private CanvasGroup _windowsCanvasGroup = null!;

    /// <summary>Makes room for the rewards when they pop out.</summary>
    [Authored]
    [Required]
    private CanvasGroup _bannerGroup = null!;

    [Authored]
    [Required]
    private Label _headerText = null!;

    [Authored]
    [Required]
    private Label _trackText = null!;

    [Authored]
    [Required]
    private LocalizationKey _levelKey = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    private Harmony _harmony = null!;
    private Harmony.HarmonyLevelData _levelData = null!;
    private int _level;
    /// <summary>
    /// The reward sequence reads this through a lambda, so it sees the change when the fade
    /// completes after Initialize has returned.
    /// </summary>
    private bool _fadeInFinished;

    public void Setup(int level, Harmony harmony)
    {
        (_harmony, _level, _levelData) = (harmony, level, harmony.GetLevelDataByLevel(level));
        _headerText.Text = _levelKey.Format(level);
        _trackText.Text = harmony.HumanName;
    }

    public override void Initialize()
    {
        // The back button acts as a tap on the sequence, instead of closing the window over
        // rewards still being shown.
        CanCloseWithBackButtonAction = _rewardSequence.OnTap;

        // After the window of a new tier the screen is dimmed already.
        _fadeInFinished = _horseManager.IsSpawnTier(_harmony, _level);
        if (!_fadeInFinished)
        {
            _windowsCanvasGroup.Alpha = 0;
            _windowsCanvasGroup.FadeTo(1, _windowFadeInTime).OnComplete(() => _fadeInFinished = true);
        }

        SetUpItems();
        _rewardSequence.Setup(() => _fadeInFinished, _bannerGroup.FadeTo(0, _popoutTime), Close);
    }

    private void SetUpItems()
    {
        foreach (var reward in _levelData.ItemRewards)
        {
            _rewardSequence.CreateItem(_objectScreenshotterManager.GetSprite(reward.Item!), reward.Amount);
        }

        // Currencies of 0 get no entry. Two item rewards, 50 soft and 0 hard currency make three
        // entries, with the items first.
        if (_levelData.SoftCurrencyReward > 0)
        {
            _rewardSequence.CreateCurrencyItem(isHardCurrency: false, _levelData.SoftCurrencyReward);
        }

        if (_levelData.HardCurrencyReward > 0)
        {
            _rewardSequence.CreateCurrencyItem(isHardCurrency: true, _levelData.HardCurrencyReward);
        }
    }
}
