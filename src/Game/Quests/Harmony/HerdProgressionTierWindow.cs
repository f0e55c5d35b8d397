/*
 * Fills a window with one row for each level of a harmony track, below a header and the icon of
 * the player's tier. Setup does all the work and only adds rows, so it is meant to run once for
 * each window.
 */
namespace Bramblemane.Game;

/// <summary>Lists the levels of a track with what each is about; those that lie ahead are dimmed.</summary>
public sealed class HerdProgressionTierWindow : Window
{
    [Authored]
    [Required]
    private Label _header = null!;

    [Authored]
    [Required]
    private Transform _container = null!;

    [Authored]
    [Required]
    private HerdProgressionTierIcon _currentTierIcon = null!;

    [Authored]
    [Required]
    private Label _currentTierText = null!;

    [Authored]
    [Required]
    private Template _herdProgressionTierWindowItem = null!;

    /// <summary>For a level without a description; {0} is its number.</summary>
    [Authored]
    [Required]
    private LocalizationKey _levelKey = null!;

    public override void Initialize() => CanCloseWithBackButton = true;

    /// <summary>
    /// mainTier only picks the state of the icon, while currentTier only decides which rows are
    /// dimmed.
    /// </summary>
    public void Setup(int mainTier, int currentTier, Harmony harmony)
    {
        _header.Text = harmony.HumanName;
        _currentTierText.Text = harmony.TiersHeader;
        _currentTierIcon.SetState(mainTier);
        _currentTierIcon.SetAsActive(true);
        foreach (var (level, data) in harmony.LevelDatas.Index())
        {
            var row = _herdProgressionTierWindowItem.Instantiate(_container);
            row.Name = $"Tier_{level + 1}";
            row.RequireInChildren<Label>(inactiveToo: true).Text = data.DescriptionKey?.Text ?? _levelKey.Format(level);
            // Levels count from 0 here: with currentTier 2, levels 0 to 2 are opaque and level 3
            // onwards is at half alpha.
            row.Require<CanvasGroup>().Alpha = level > currentTier ? 0.5f : 1;
        }
    }
}
