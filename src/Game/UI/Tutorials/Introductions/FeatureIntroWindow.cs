namespace Bramblemane.Game;

/// <summary>
/// Introduces a button of a HUD: its icon makes an entrance, flies to the button's place and flashes there until it is
/// pressed. Whoever leaves by the back key gets the HUD back. The HUD must be open.
/// </summary>
public abstract class FeatureIntroWindow : Window
{
    /// <summary>The icon that flies.</summary>
    [Authored]
    [Required]
    private UIStandardButton _button = null!;

    [Authored]
    [Required]
    private UIAnimator _uiAnimator = null!;

    /// <summary>Points at the icon where it is to be pressed. Over the entrance it would cover the words.</summary>
    [Authored]
    [Required]
    private SceneObject _arrow = null!;

    [Authored]
    [Required]
    private HUDHandle _mainHUDHandle = null!;

    [Authored]
    private float _iconTweenDuration = 0.6f;

    [Authored]
    private Ease _iconEaseType = Ease.OutCubic;

    [Inject]
    private UIManager _uiManager = null!;

    private bool _buttonShowing;

    protected HUD HUD { get; private set; } = null!;

    /// <summary>The class of the HUD's own button.</summary>
    protected abstract Type ButtonType { get; }

    public override void Initialize()
    {
        CanCloseWithBackButtonAction = Skip;
        if (_uiManager.GetHUD(_mainHUDHandle) is not { } hud)
        {
            Log.OE(this, "There is no HUD to introduce a button of:", _mainHUDHandle.Name);
            Close();
            return;
        }

        HUD = hud;
        hud.Hide(instantTransition: true);
        _uiAnimator.ResetAndPlay(Fly);
    }

    public void OnClick()
    {
        if (_buttonShowing)
        {
            UseFeature();
        }
    }

    public void Skip()
    {
        HUD.Show();
        Close();
    }

    protected abstract void UseFeature();

    protected virtual void OnArrived()
    {
    }

    /// <summary>An entrance that something has covered is not played again.</summary>
    protected override void OnEnable()
    {
        if (HUD is not null && !_buttonShowing)
        {
            Fly();
        }
    }

    private void Fly()
    {
        _uiAnimator.Stop();
        Tweens.StopAll(_button.SceneObject);
        _button.Transform.TweenScale(1, _iconTweenDuration).Eased(_iconEaseType);
        _button.Transform.TweenPosition(HUD.GetVisiblePositionOfComponent(ButtonType), _iconTweenDuration).Eased(_iconEaseType).OnComplete(() =>
        {
            _buttonShowing = _button.Flashing = _arrow.ActiveSelf = true;
            OnArrived();
        });
    }
}
