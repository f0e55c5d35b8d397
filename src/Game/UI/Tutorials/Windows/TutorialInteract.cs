namespace Bramblemane.Game;

/// <summary>Points out the button for whoever is near, until the player has turned to somebody.</summary>
public sealed class TutorialInteract : TutorialWindow
{
    [Authored]
    [Required]
    private HUDInteractButton _interactButton = null!;

    [Authored]
    [Required]
    private Label _textTitle = null!;

    [Authored]
    private float _textDelayUntilShow = 0.5f;

    protected override void Begin()
    {
        this.Listen<Player.TalkedToNPCEvent>(_ => Close());
        _textTitle.SceneObject.ActiveSelf = false;
        new TweenSequence(this).Hold(_textDelayUntilShow).Call(() => _textTitle.SceneObject.ActiveSelf = true);
    }

    /// <summary>The button hides whenever something covers the window.</summary>
    protected override void OnStep()
    {
        if (!_interactButton.Visible)
        {
            _interactButton.Show(instantTransition: true);
            _interactButton.Get<UIStandardButton>()?.Flashing = true;
        }
    }
}
