/*
 * Joins the two reward buttons of a level and passes the level's state on to both. Initialize
 * comes before UpdateState, since the buttons need their rewards first.
 */
namespace Bramblemane.Game;

/// <summary>One level in the season's strip: its number between its premium and its free reward.</summary>
[OnRectangle]
public sealed class AdventurePassLevelElement : Component
{
    [Authored]
    [Required]
    private Image _levelDot = null!;

    [Authored]
    [Required]
    private Sprite _lockedDot = null!;

    [Authored]
    [Required]
    private Sprite _unlockedDot = null!;

    [Authored]
    [Required]
    private Label _levelText = null!;

    [Authored]
    [Required]
    private AdventurePassLevelButton _levelButtonPremium = null!;

    [Authored]
    [Required]
    private AdventurePassLevelButton _levelButtonFree = null!;

    public void Initialize(int levelIndex, AdventurePass.Level level, Action<int, bool> onCollect, Action onClickLockedPremium)
    {
        // The index counts from 0 and the shown number from 1. The callbacks below keep the index
        // and the track, so a button needn't know its level.
        _levelText.Text = $"{levelIndex + 1}";
        _levelButtonPremium.Initialize(isFree: false, level.Premium, () => onCollect(levelIndex, false), onClickLockedPremium);
        _levelButtonFree.Initialize(isFree: true, level.Free, () => onCollect(levelIndex, true), onClickLockedPremium);
    }

    public void UpdateState(APLevelState state)
    {
        _levelButtonPremium.UpdateState(state);
        _levelButtonFree.UpdateState(state);
        // A level in progress keeps the locked dot until it is completed.
        _levelDot.Sprite = state.ContainsFlag(APLevelState.Completed) ? _unlockedDot : _lockedDot;
    }
}
