namespace Bramblemane.Game;

/// <summary>Announces a harmony level at which other animals are met, and after it the cave that one of them opens.</summary>
[OnRectangle]
public sealed class TierLevelUpWindow : Window
{
    private const int CaveLevel = 5;

    [Authored]
    [Required]
    private HerdProgressionTierIcon _tierIcon = null!;

    [Authored]
    [Required]
    private Label _levelText = null!;

    [Authored]
    [Required]
    private LocalizationKey _levelKey = null!;

    [Authored]
    [Required]
    private SceneObject _levelView = null!;

    [Authored]
    [Required]
    private SceneObject _caveView = null!;

    /// <summary>The track that opens the cave.</summary>
    [Authored]
    [Required]
    private Harmony _caveHarmony = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    private float _minTimeBetweenTaps = 0.2f;

    private bool _isCavePending;
    private double _timeChanged = double.NegativeInfinity;

    [Sibling]
    private UIAnimator Animator { get; set; } = null!;

    public void Setup(int level, Harmony harmony)
    {
        _tierIcon.SetState(level);
        _tierIcon.SetAsActive(true);
        _levelText.Text = _levelKey.Format(level);
        _isCavePending = level == CaveLevel && harmony == _caveHarmony;
        Animator.ResetAndPlay();
    }

    public override void Initialize() => CanCloseWithBackButtonAction = OnClick;

    /// <summary>A double tap must not skip what the first tap brought.</summary>
    public void OnClick()
    {
        if (!Animator.IsDone)
        {
            return;
        }

        if (_isCavePending)
        {
            ChangeToCaveView();
        }
        else if (Clock.Time > _timeChanged + _minTimeBetweenTaps)
        {
            Close();
        }
    }

    private void ChangeToCaveView()
    {
        _isCavePending = false;
        _timeChanged = Clock.Time;
        _levelView.ActiveSelf = false;
        _caveView.ActiveSelf = true;
    }
}
