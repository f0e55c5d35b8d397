using System.Globalization;

namespace Bramblemane.Game;

/// <summary>A heart that fills as far as a friendship has come within its level, and then goes by itself.</summary>
[OnRectangle]
public sealed class FriendshipHeartIcon : Component
{
    private const float SecondsToLookAt = 2.8f;

    [Authored]
    [Required]
    private Label _levelText = null!;

    [Authored]
    [Required]
    private Image _progressbar = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    private float _animationDuration = 0.7f;

    [Authored]
    private Ease _fillHeartEasing = Ease.Linear;

    [Authored]
    [Required]
    private SceneObject _boostAnimation = null!;

    [Authored]
    [Required]
    private SceneObject _boostBorder = null!;

    /// <summary>The share of the bar's picture that lies below the heart.</summary>
    [Authored]
    private float _startValue = 0.15f;

    /// <summary>The share that lies above it.</summary>
    [Authored]
    private float _endValue = 0.1f;

    private int _nextLevel;

    /// <summary>How much of the bar's picture is uncovered, in per cent.</summary>
    public float ProgressBarAmount
    {
        get => _progressbar.FillAmount * 100;
        set => _progressbar.FillAmount = value / 100;
    }

    public void Setup(int currentLevel, int nextLevel, float currentFriendshipAmount, bool isBoosting)
    {
        ShowLevel(currentLevel);
        _nextLevel = nextLevel;
        ProgressBarAmount = BarAmountOf(currentFriendshipAmount);
        _boostAnimation.ActiveSelf = isBoosting;
        _boostBorder.ActiveSelf = isBoosting;
    }

    /// <param name="completeAction">Called on a new level only, when its number appears.</param>
    public void SetFriendshipAmount(float amount, bool didLevelUp, Action? completeAction) =>
        new TweenSequence(SceneObject)
            .Append(Tweens.Move(this, () => ProgressBarAmount, value => ProgressBarAmount = value, BarAmountOf(amount), _animationDuration).Eased(_fillHeartEasing))
            .Hold(didLevelUp ? 0 : SecondsToLookAt)
            .OnComplete(didLevelUp ? () => PlayLevelUp(completeAction) : SceneObject.Destroy);

    private void PlayLevelUp(Action? completeAction) => SceneObject.RequireInChildren<UIAnimator>().ResetAndPlay(SceneObject.Destroy, _ =>
    {
        ShowLevel(_nextLevel);
        completeAction?.Invoke();
    });

    private void ShowLevel(int level) => _levelText.Text = level.ToString(CultureInfo.CurrentCulture);

    private float BarAmountOf(float friendship) => float.Lerp(_startValue, 1 - _endValue, friendship) * 100;
}
