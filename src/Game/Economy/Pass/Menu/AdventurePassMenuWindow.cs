/*
 * Shows the season's progress and keeps the content of one tab alive at a time. Initialize hooks
 * up the toggles and chooses the first tab through SetState, the same path that a toggle takes
 * later. OnStart then fills in the progress and may open the offer for an expired season. From
 * there on, points events lead to UpdateProgress, while the time left is rewritten every step.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>The season's board: the player's level, points and time left, above the tab of its levels or of its tasks.</summary>
public sealed class AdventurePassMenuWindow : Window
{
    [Authored]
    [Required]
    private Label _titleText = null!;

    [Authored]
    [Required]
    private Label _currentLevelText = null!;

    [Authored]
    [Required]
    private Label _nextLevelText = null!;

    [Authored]
    [Required]
    private Label _pointsText = null!;

    [Authored]
    [Required]
    private Label _remainingTimeText = null!;

    [Authored]
    [Required]
    private ProgressBar _pointsFill = null!;

    [Authored]
    [Required]
    private Image _nextLevelImage = null!;

    [Authored]
    [Required]
    private Image _previousLevelImage = null!;

    [Authored]
    [Required]
    private WindowHandle _taskInstructionsHandle = null!;

    [Authored]
    [Required]
    [Opens<AdventurePassExpiredOfferWindow>]
    private WindowHandle _expiredOfferHandle = null!;

    [Authored]
    [Required]
    private Transform _container = null!;

    /// <summary>
    /// One of these must have the state Default, or SetState finds nothing to show when the window
    /// opens.
    /// </summary>
    [Authored]
    [Required]
    private MenuState[] _states = [];

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    /// <summary>
    /// Null until the first SetState.
    /// </summary>
    private MenuState? _currentState;
    /// <summary>
    /// The content made for the current tab. SetState creates it and destroys it on the next
    /// change.
    /// </summary>
    private SceneObject? _activeMenu;

    public enum MenuStateType
    {
        Default,
        Tasks,
    }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        foreach (var state in _states)
        {
            state.Toggle.OnValueChanged += OnToggleChanged;
        }

        _titleText.Text = _adventurePassManager.Pass.Title;
        SetState(MenuStateType.Default);
    }

    public void SetState(MenuStateType state)
    {
        // Nothing changes when the tab is already shown or when no entry has this state. On the
        // first call _currentState is null, which equals no state, so Default gets through
        // although it is the enum's zero value.
        if (_currentState?.State == state || Array.Find(_states, tab => tab.State == state) is not { } chosen)
        {
            return;
        }

        // Set before the toggles change, so that a call coming back through OnToggleChanged for
        // the chosen tab ends at the check above.
        _currentState = chosen;
        foreach (var tab in _states)
        {
            tab.Toggle.IsOn = tab == chosen;
        }

        _activeMenu?.Destroy();
        _activeMenu = chosen.Handle.Template!.Instantiate(_container);
    }

    /// <summary>
    /// First throws for a toggle that belongs to no entry, so only toggles from _states may be
    /// wired to this.
    /// </summary>
    public void OnToggleChanged(UIToggleButton toggle) => SetState(_states.First(tab => tab.Toggle == toggle).State);

    public void OpenInstructions() => _uiManager.OpenWindow(_taskInstructionsHandle);

    protected override void OnStart()
    {
        UpdateProgress();
        AnalyticsHelper.Event(Events.AdventurePass.OpenWindow, (Keys.Id, _adventurePassManager.Pass.Id));
        if (_adventurePassManager.CanUnlockExpiredAdventurePass(out var offer))
        {
            _uiManager.OpenWindow<AdventurePassExpiredOfferWindow>(_expiredOfferHandle, window => window.Setup(offer));
        }

        // Points also come while another window hides this one.
        this.Listen<AdventurePass.AdventurePassPointsUpdatedEvent>(OnPointsUpdated);
    }

    /// <summary>
    /// The difference turns negative once the season has ended, so it is held at zero.
    /// </summary>
    protected override void OnStep() => _remainingTimeText.Text = _localizationManager.Get(
        LocalizationEnum.PASS_TIME_LEFT, new TimeSpan(Math.Max(0, _adventurePassManager.Pass.EndDateTicks - _timeManager.UtcNowTicks())));

    private void OnPointsUpdated(AdventurePass.AdventurePassPointsUpdatedEvent updated) => UpdateProgress();

    private void UpdateProgress()
    {
        // At level 3 with 40 of 100 points the texts are "3", "4" and "40 / 100", and the bar
        // stands at 0.4. At level 0 the current level stays blank and the next one is "1".
        var (level, points) = (_adventurePassManager.CurrentLevel, _adventurePassManager.CurrentPoints);
        var needed = _adventurePassManager.CurrentPassLevel.PointsToNextLevel;
        _currentLevelText.Text = level == 0 ? "" : $"{level}";
        _nextLevelText.Text = $"{level + 1}";
        _pointsText.Text = $"{points} / {needed}";
        // Without the cast this would be an integer division, and the bar would stay at 0 until
        // the level was full.
        _pointsFill.Value = (float)points / needed;
        if (_adventurePassManager.IsMaxLevel)
        {
            _nextLevelImage.Color = _previousLevelImage.Color;
        }
    }

    /// <summary>One tab.</summary>
    public sealed class MenuState
    {
        public MenuStateType State;

        [Required]
        public HUDHandle Handle = null!;

        [Required]
        public UIToggleButton Toggle = null!;
    }
}
