/*
 * Plays a reward as two tween sequences with a tap between them. Setup picks the box for the level
 * and remembers the horse; it must run before Initialize, which already scales that box. The end
 * of the entrance lets one tap through, and OnTap then sends the box to the place FindTarget picks
 * and closes the window after the last fade.
 */
namespace Bramblemane.Game;

/// <summary>Shows what a new level of friendship with a horse brings; after a tap that flies to where it is used.</summary>
[OnRectangle]
public sealed class AnimalFriendshipRewardWindow : Window
{
    [Authored]
    private float _windowFadeInTime = 0.5f;

    [Authored]
    private float _popoutTime = 0.35f;

    [Authored]
    private float _itemMoveToButtonTime = 0.5f;

    [Authored]
    private float _itemBackGroundFadeTime = 0.2f;

    [Authored]
    [Required]
    private CanvasGroup _windowsCanvasGroup = null!;

    [Authored]
    [Required]
    private CanvasGroup _bannerGroup = null!;

    /// <summary>The box of level 1 first.</summary>
    [Authored]
    private SceneObject[] _levels = [];

    [Authored]
    [Required]
    private SoundEvent _giftOpenHandle = null!;

    [Authored]
    [Required]
    private SoundEvent _giftGiveItemsHandle = null!;

    /// <summary>What the last level brings is used there.</summary>
    [Authored]
    [Required]
    private FindMeAsset _emoteHudButton = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private FindMeManager _findMeManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    private Transform _activeLevelReward = null!;
    private Transform? _rewardsEndTransform;
    private int _friendshipLevel;
    private bool _takesTap;

    public void Setup(int level, Transform horse)
    {
        _friendshipLevel = level;
        _rewardsEndTransform = horse;
        // Level 1 is index 0. A level without a box, such as 0, falls back to the first one, so
        // the array must not be empty.
        var shown = _levels.ElementAtOrDefault(level - 1) ?? _levels[0];
        Array.ForEach(_levels, box => box.ActiveSelf = box == shown);
        _activeLevelReward = shown.Transform;
    }

    public override void Initialize()
    {
        // The back button is bound by the same rule as a tap, and it too plays the flight before
        // the window closes.
        CanCloseWithBackButtonAction = OnTap;
        (_windowsCanvasGroup.Alpha, _bannerGroup.Alpha) = (0, 0);
        (_bannerGroup.Transform.LocalScale, _activeLevelReward.LocalScale) = (Vector3.Zero, Vector3.Zero);
        // With the default times, taps count after 0.5 + 0.35 = 0.85 s.
        new TweenSequence(SceneObject)
            .Append(Fade(_windowsCanvasGroup, 1, _windowFadeInTime))
            .Call(() => Sounds.PlayOnce(_giftOpenHandle.Path))
            .Append(Fade(_bannerGroup, 1, _popoutTime))
            .Join(_bannerGroup.Transform.TweenScale(1, _popoutTime).Eased(Ease.OutBack))
            .Join(_activeLevelReward.TweenScale(1, _popoutTime).Eased(Ease.OutBack))
            .OnComplete(() => _takesTap = true);
    }

    /// <summary>Counts once, and only when the box is out.</summary>
    public void OnTap()
    {
        if (!_takesTap)
        {
            return;
        }

        _takesTap = false;
        Sounds.PlayOnce(_giftGiveItemsHandle.Path);
        // The target is worked out once, at the tap, so the box does not follow a horse that walks
        // on. By default Close comes after 0.5 + 0.2 = 0.7 s.
        new TweenSequence(SceneObject)
            .Append(_activeLevelReward.TweenScale(0, _itemMoveToButtonTime).Eased(Ease.InQuad))
            .Join(_activeLevelReward.TweenPosition(FindTarget(), _itemMoveToButtonTime).Eased(Ease.InQuad))
            .Join(Fade(_bannerGroup, 0, _popoutTime))
            .Append(Fade(_windowsCanvasGroup, 0, _itemBackGroundFadeTime))
            .OnComplete(Close);
    }

    private static Tween Fade(CanvasGroup group, float alpha, float seconds) =>
        Tweens.Move(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds);

    /// <summary>On the screen. With nowhere to go the box shrinks where it is.</summary>
    private Vector3 FindTarget()
    {
        // If the button cannot be found, the last level's box goes to the horse too.
        if (_friendshipLevel == _animalFriendshipManager.MaxLevel && _findMeManager.Find(_emoteHudButton) is { } button)
        {
            return button.Transform.Position;
        }

        // The horse may be gone by the time of the tap. Depth is dropped because the box moves in
        // screen coordinates.
        return _rewardsEndTransform?.SceneObject.IsAlive() == true && _cameraManager.RenderingCamera?.Camera is { } camera
            ? camera.WorldToScreen(_rewardsEndTransform.Position) with { Z = 0 }
            : _activeLevelReward.Position;
    }
}
