namespace Bramblemane.Game;

/// <summary>The ring that fills while the player presses one of their own horses, until the press counts as a long one.</summary>
[OnRectangle]
public sealed class LongPressAnimationHandler : Component
{
    /// <summary>Seconds that the ring's animation grows for at its own speed.</summary>
    private const float GrowthDurationDividend = 2.33f;

    private static readonly int GrowthSpeedMultiplierId = Animator.Hash("GrowthSpeedMultiplier");

    [Required]
    [Authored]
    private UIAnimator _uiAnimator = null!;

    [Required]
    [Authored]
    private Image _loadingBar = null!;

    [Inject]
    private InputManager _inputManager = null!;

    /// <summary>Called once, right after the ring was made.</summary>
    public void Setup()
    {
        SceneObject.ActiveSelf = false;
        this.Listen<Player.FingerUpEvent>(OnFingerUpEvent);
        this.Listen<Player.InputDragEvent>(OnInputDragEvent);
        this.Listen<Player.BegunLongPressEvent>(OnBegunLongPressEvent);
    }

    private void OnBegunLongPressEvent(Player.BegunLongPressEvent press)
    {
        if (press.SceneObject.Get<Horse>() is not { IsWild: false })
        {
            return;
        }

        SceneObject.ActiveSelf = true;
        Transform.Position = press.Point;
        _loadingBar.FillAmount = 0;
        _uiAnimator.ResetAndPlay(Hide);
        _uiAnimator.Animator!.SetFloat(
            GrowthSpeedMultiplierId, GrowthDurationDividend / (_inputManager.LongPressDuration - _inputManager.StandardClickDuration));
    }

    private void OnFingerUpEvent(Player.FingerUpEvent release) => Hide();

    private void OnInputDragEvent(Player.InputDragEvent drag) => Hide();

    private void Hide() => SceneObject.ActiveSelf = false;
}
