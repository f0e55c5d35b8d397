/*
 * Shows one horse's foraging state by the sign of its remaining minutes: zero is at home, above
 * zero is under way, below zero is finished but not yet collected. Setup takes the horse and draws
 * the state, and OnStep draws it again when the number changes. Forage leads to the choice of a
 * trip, ForagingClick to the window that ends one. Both need Setup to have run, since they use the
 * horse without a check.
 */
namespace Bramblemane.Game;

/// <summary>The corner of a horse's card from which it is sent on a trip, watched, called back and welcomed home.</summary>
[OnRectangle]
public sealed class ForagingControls : Component
{
    private const int LeastFriendshipLevel = 2;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    [Authored]
    [Required]
    private Image _forageButton = null!;

    /// <summary>The look of the button of a horse that cannot go.</summary>
    [Authored]
    [Required]
    private ImageMaterial _unavailableMaterial = null!;

    [Authored]
    [Required]
    private SceneObject _foragingButton = null!;

    [Authored]
    [Required]
    private Label _foragingTimeText = null!;

    [Authored]
    [Required]
    private SceneObject _foragingTapForResults = null!;

    [Authored]
    [Required]
    private SceneObject _foragingReturningIn = null!;

    [Authored]
    [Required]
    private LocalizationKey _finishedKey = null!;

    [Authored]
    [Required]
    [Opens<ForagePickWindow>]
    private WindowHandle _forageWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<ForageLimitWindow>]
    private WindowHandle _forageLimitHandle = null!;

    [Authored]
    [Required]
    [Opens<DefaultWindow>]
    private WindowHandle _forageRulesHandle = null!;

    [Authored]
    [Required]
    [Opens<ForageDoneWindow>]
    private WindowHandle _forageDoneWindow = null!;

    [Authored]
    [Required]
    [Opens<ForageCancelWindow>]
    private WindowHandle _forageCancelWindow = null!;

    private HorseEntry? _horse;
    /// <summary>
    /// The minutes as last drawn. OnStep compares against them, and ForagingClick chooses its
    /// window by them.
    /// </summary>
    private int _minutesShown;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    /// <summary>
    /// Worked out anew on each use, so Forage goes by the present state even if the button's look
    /// dates from an earlier drawing.
    /// </summary>
    private bool CanGo =>
        _horseManager.IsGrownAndHome(_horse!) && !Horses.IsActive(_horse!) && Horses.GetFriendshipLevelAndPercent(_horse!).Level >= LeastFriendshipLevel;

    public void Setup(HorseEntry horse)
    {
        _horse = horse;
        SetupForaging();
    }

    public void Forage()
    {
        if (!CanGo)
        {
            // Comes before the limit, so a horse that cannot go gets the rules even when too many
            // are away.
            _uiManager.OpenWindow(_forageRulesHandle);
        }
        else if (Horses.Befriended.Count(horse => Horses.MinutesUntilForageDone(horse) > 0) >= _animalFriendshipManager.MaxForagingAnimals)
        {
            // Only trips under way count towards the limit. With a limit of 3, two horses away and
            // one waiting to be collected still leave room for another.
            _uiManager.OpenWindow(_forageLimitHandle);
        }
        else
        {
            _uiManager.OpenWindow<ForagePickWindow>(_forageWindowHandle, window => window.Setup(_horse!));
        }
    }

    /// <summary>
    /// Both windows derive from ForageReturnWindow, so one Setup call serves either. Going by the
    /// minutes shown keeps the window in line with the button that was tapped.
    /// </summary>
    public void ForagingClick() =>
        _uiManager.OpenWindow<ForageReturnWindow>(_minutesShown < 0 ? _forageDoneWindow : _forageCancelWindow, window => window.Setup(_horse!));

    protected override void OnStep()
    {
        // The step runs often but the texts change only with the minute, so an unchanged number
        // draws nothing.
        if (_horse is not null && Horses.MinutesUntilForageDone(_horse) != _minutesShown)
        {
            SetupForaging();
        }
    }

    private void SetupForaging()
    {
        var minutes = _minutesShown = Horses.MinutesUntilForageDone(_horse!);
        _forageButton.SceneObject.ActiveSelf = minutes == 0;
        _forageButton.Material = CanGo ? null : _unavailableMaterial;
        _forageButton.Get<FindMeBehaviour>()?.Parameter = CanGo ? "active" : "";
        _foragingButton.ActiveSelf = minutes != 0;
        _foragingReturningIn.ActiveSelf = minutes > 0;
        _foragingTapForResults.ActiveSelf = minutes < 0;
        // Hours and minutes, each with at least two digits: 125 minutes read 02:05.
        _foragingTimeText.Text = minutes < 0 ? _finishedKey.Text : $"{minutes / 60:00}:{minutes % 60:00}";
        // A scene number that names no member of the enum is not reported.
        if (minutes < 0 && Horses.ForageScene(_horse!) is var scene && Enum.IsDefined(scene))
        {
            AnalyticsHelper.Event(AnalyticsConstants.Events.IdleQuest.IdleQuestFinished, (AnalyticsConstants.Keys.Location, scene.ToString()));
        }
    }
}
