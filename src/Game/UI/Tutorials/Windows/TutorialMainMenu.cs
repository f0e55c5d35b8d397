/*
 * Hides the button and the words in Begin, then lets one tween sequence bring them back in order
 * and ask the TutorialManager for the hand over the button. A press on the button may come before
 * the sequence has ended; it opens the menu and closes this window.
 */
namespace Bramblemane.Game;

/// <summary>Shows the menu button, then a few words, then a hand. The button opens the menu at a chosen tab.</summary>
public sealed class TutorialMainMenu : TutorialWindow
{
    [Authored]
    [Required]
    private Button _button = null!;

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _windowToOpen = null!;

    [Authored]
    private GameMenuWindow.MenuStates _startingStateOverride;

    [Authored]
    [Required]
    private Label _textTitle = null!;

    [Authored]
    private float _buttonDelayUntilShow;

    [Authored]
    private float _textDelayUntilShow = 0.25f;

    [Authored]
    private float _handDelayUntilShow = 1;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private TutorialManager _tutorialManager = null!;

    protected override void Begin()
    {
        _button.SceneObject.ActiveSelf = _textTitle.SceneObject.ActiveSelf = false;
        _button.Clicked.Add(_ => OnClick());
        // Each Hold counts from the step before it, not from the start: with delays of 0, 0.25 and
        // 1 the button shows at 0 s, the words at 0.25 s and the hand at 1.25 s.
        new TweenSequence(this)
            .Hold(_buttonDelayUntilShow).Call(() => _button.SceneObject.ActiveSelf = true)
            .Hold(_textDelayUntilShow).Call(() => _textTitle.SceneObject.ActiveSelf = true)
            .Hold(_handDelayUntilShow).Call(() => _tutorialManager.ShowPressGestureOverTransform(_button.Transform));
    }

    private void OnClick()
    {
        _uiManager.OpenWindow<GameMenuWindow>(_windowToOpen, menu => menu.OverrideStartingState = _startingStateOverride);
        Close();
    }
}
