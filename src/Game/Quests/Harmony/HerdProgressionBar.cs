/*
 * Shows a change of points on a harmony track as a bar that fills from the old share to the new
 * one and then fades out. A PointsChangedEvent is only stored when it arrives, and OnStep plays it
 * once a HUD is showing. One change is held at a time, so a newer one replaces one that still
 * waits.
 */
namespace Bramblemane.Game;

/// <summary>A banner that shows for a moment which track has gained points, and how far it has come.</summary>
[OnRectangle]
public sealed class HerdProgressionBar : Component
{
    [Authored]
    [Required]
    private CanvasGroup _background = null!;

    [Authored]
    [Required]
    private ProgressBar _bar = null!;

    [Authored]
    [Required]
    private Label _textHerdName = null!;

    [Authored]
    [Required]
    private Image _skillIcon = null!;

    /// <summary>Travels with the end of the filling.</summary>
    [Authored]
    [Required]
    private RectTransform _sparkle = null!;

    [Authored]
    private float _tweenDuration = 1;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private Harmony.PointsChangedEvent? _pending;
    private Tween? _tween;

    /// <summary>
    /// False also while a change waits for a HUD, not only while the banner moves.
    /// </summary>
    public bool TweenDone => _pending is null && _tween is not { IsPlaying: true };

    public Skill Skill
    {
        set => _skillIcon.Sprite = value.Icon;
    }

    protected override void OnWake()
    {
        _background.SceneObject.ActiveSelf = false;
        // An event that leaves the points as they were does not push out the change that waits.
        this.Listen<Harmony.PointsChangedEvent>(changed => _pending = changed.PrevPoints == changed.Points ? _pending : changed);
    }

    protected override void OnStep()
    {
        if (_pending is { } changed && _uiManager.IsAnyHudShowing())
        {
            _pending = null;
            Animate(changed);
        }
    }

    private void Animate(Harmony.PointsChangedEvent changed)
    {
        var harmony = changed.Harmony;
        var level = _userManager.LocalUser.Harmonies.Level(harmony);
        var to = HarmonyTrack.PercentOfPointsInLevel(harmony, level, changed.Points);
        // Both shares are measured against the level held when the banner plays. After a loss of
        // points the bar fills from 0.
        var from = changed.PrevPoints < changed.Points ? HarmonyTrack.PercentOfPointsInLevel(harmony, level, changed.PrevPoints) : 0;
        _textHerdName.Text = harmony.HumanName;
        (_background.SceneObject.ActiveSelf, _background.Alpha) = (true, 0);
        Fill(from);
        // Stopped first, so that two sequences do not drive the same bar and alpha.
        _tween?.Stop();
        _tween = new TweenSequence(this)
            .Append(_background.FadeTo(1, 0.1f))
            .Join(_background.Transform.TweenScale(1, 0.7f).From(new Vector3(1.5f)).Eased(Ease.OutBounce))
            .Append(Tweens.Count(this, from, to, _tweenDuration, Fill).Eased(Ease.OutCubic))
            .Hold(0.5f)
            .Append(_background.FadeTo(0, 1))
            .Unscaled()
            .OnComplete(() => _background.SceneObject.ActiveSelf = false);
    }

    private void Fill(float share)
    {
        _bar.Value = share;
        // The offset runs from minus to plus half the bar's width: at a width of 200, a share of
        // 0.75 gives 0.25 * 200 = 50.
        _sparkle.AnchoredPosition = _sparkle.AnchoredPosition with { X = (share - 0.5f) * ((RectTransform)_bar.Transform).Size.X };
    }
}
