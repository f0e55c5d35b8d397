/*
 * Fills its labels from the boost manager once, when the window is initialized. The texts do not
 * follow later changes, so the days left stay as they were at opening. The friendship and harmony
 * boosts are shown independently of each other, each only if it raises anything.
 */
namespace Bramblemane.Game;

/// <summary>Explains the running boost: what counts more, and for how long.</summary>
public sealed class BoostInfoWindow : Window
{
    [Inject]
    private BoostManager _boostManager = null!;

    [Authored]
    [Required]
    private Label _header = null!;

    [Authored]
    [Required]
    private Label _body = null!;

    [Authored]
    [Required]
    private Label _timeLeftText = null!;

    /// <summary>Takes the number of days.</summary>
    [Authored]
    [Required]
    private LocalizationKey _timeLeftKey = null!;

    [Authored]
    [Required]
    private Label _friendshipBoost = null!;

    /// <summary>Holds the icon and the number.</summary>
    [Authored]
    [Required]
    private SceneObject _friendshipIconSceneObject = null!;

    [Authored]
    [Required]
    private Label _harmonyBoost = null!;

    [Authored]
    [Required]
    private SceneObject _harmonyIconSceneObject = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _header.Text = _boostManager.BoostEventName;
        _body.Text = _boostManager.BoostEventBody;
        // The key's text supplies the wording around the number of days.
        _timeLeftText.Text = _timeLeftKey.Format(_boostManager.DaysLeft);
        _friendshipBoost.Text = _boostManager.FriendshipMultiplierTruncString;
        // A multiplier of exactly 1 changes nothing, so its icon and number are hidden; 1.5 shows
        // them. The text above is set in either case.
        _friendshipIconSceneObject.ActiveSelf = _boostManager.FriendshipMultiplier > 1;
        _harmonyBoost.Text = _boostManager.HarmonyMultiplierTruncString;
        _harmonyIconSceneObject.ActiveSelf = _boostManager.HarmonyMultiplier > 1;
    }
}
