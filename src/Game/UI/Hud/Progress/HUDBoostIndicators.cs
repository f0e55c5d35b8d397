/*
 * Builds one row for each of two boosts, friendship and harmony, whenever the component is shown.
 * It qualifies for showing only while a boost runs and the player's stored flag is set.
 * Multipliers and texts are read in Show alone, so rows keep those values until the next Show.
 */
namespace Bramblemane.Game;

/// <summary>Shows what grows faster while a boost runs.</summary>
public sealed class HUDBoostIndicators : HUDConditionalComponent
{
    [Authored]
    [Required]
    private Transform _indicatorsParent = null!;

    [Authored]
    [Required]
    private Template _boostIndicatorSceneObject = null!;

    [Authored]
    [Required]
    private WindowHandle _boostInfoHandle = null!;

    /// <summary>New players are spared it.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _hasFinishedFTUE = null!;

    [Inject]
    private BoostManager _boostManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParameters = null!;

    public override bool ConditionsFulfilled => _boostManager.IsBoosting && _storageParameters.GetValueOrDefault(_hasFinishedFTUE);

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        // Show can run repeatedly on the same parent, and rows of an earlier run would otherwise
        // stand beside the new ones.
        _indicatorsParent.ClearChildren();
        Add(BoostType.Friendship, _boostManager.FriendshipMultiplier, _boostManager.FriendshipMultiplierTruncString);
        Add(BoostType.Harmony, _boostManager.HarmonyMultiplier, _boostManager.HarmonyMultiplierTruncString);
    }

    public void OpenWindow() => _uiManager.OpenWindow(_boostInfoHandle);

    protected override void SubscribeToEvents()
    {
    }

    private void Add(BoostType type, float multiplier, string text)
    {
        // A multiplier of 1 changes nothing and gets no row; 1.5 gets one.
        if (multiplier > 1)
        {
            _boostIndicatorSceneObject.Instantiate(_indicatorsParent).Require<BoostIndicator>().Setup(_boostManager.GetIcon(type), text);
        }
    }
}
