/*
 * Runs one gift through the steps of Stage, from a wrapped box to tiles flying off. Setup puts the
 * box on the preview's stage and starts the shaking; CreateItem then adds tiles to a parent that
 * stays hidden until the box has opened. OnTap moves on only from Wrapped and Shown, while the
 * ends of the tween sequences do the rest and finally call onFinished. Tiles must be added before
 * the first tap that counts, because that tap fixes their common scale.
 */
namespace Bramblemane.Game;

/// <summary>Presents rewards as a gift: a box shakes until the first tap, the rewards pop out, and the next tap sends them to the menu button.</summary>
[OnRectangle]
public sealed class UIItemRewardSequence : Component
{
    /// <summary>
    /// Beyond this the whole row shrinks: 14 tiles are shown at 7 / 14 = 0.5, while 7 or fewer keep
    /// their full size.
    /// </summary>
    private const int MostTilesAtFullSize = 7;

    private readonly List<HarmonyLevelUpGiftItem> _itemList = [];

    [Authored]
    private float _giftRelativeHeight;

    [Authored]
    private float _initialWaitTime = 1.5f;

    /// <summary>
    /// Time the box gets to open, counted from the tap, before the tiles appear.
    /// </summary>
    [Authored]
    private float _openWaitTime = 1.6f;

    [Authored]
    private float _popoutTime = 0.35f;

    [Authored]
    private float _itemMoveToFinalPositionTime = 0.5f;

    [Authored]
    private float _itemBackGroundFadeTime = 0.2f;

    [Authored]
    private float _shakeCooldown = 1.2f;

    [Authored]
    private float _shakeDuration = 0.5f;

    /// <summary>In metres.</summary>
    [Authored]
    private float _posStrength = 0.03f;

    [Authored]
    private int _posVibration = 20;

    [Authored]
    private float _posRandomness = 90;

    [Authored]
    [Required]
    private Transform _itemsUnwrappedPosition = null!;

    [Authored]
    [Required]
    private Transform _itemsParent = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _rTRawImage = null!;

    [Authored]
    [Required]
    private Template _giftBoxObject = null!;

    [Authored]
    [Required]
    private Template _itemTemplate = null!;

    /// <summary>Asks for a tap, and so is gone while none counts.</summary>
    [Authored]
    [Required]
    private SceneObject _hint = null!;

    [Authored]
    [Required]
    private Sprite _hardCurrencySprite = null!;

    [Authored]
    [Required]
    private Sprite _softCurrencySprite = null!;

    [Authored]
    [Required]
    private FindMeAsset _mainMenuButton = null!;

    [Authored]
    [Required]
    private SoundEvent _giftShakeHandle = null!;

    [Authored]
    [Required]
    private SoundEvent _giftOpenHandle = null!;

    [Authored]
    [Required]
    private SoundEvent _giftGiveItemsHandle = null!;

    [Inject]
    private FindMeManager _findMeManager = null!;

    private Func<bool>? _tapFunc;
    private Tween? _onPunchTween;
    private Action? _onFinished;
    private SceneObject _giftBox = null!;
    private Tween? _shake;
    private SoundInstance? _giftShakeInstance;
    /// <summary>
    /// Starts as Wrapped, the enum's first value, and only moves forward.
    /// </summary>
    private Stage _stage;

    private enum Stage
    {
        Wrapped,
        Opening,
        Shown,
        Flying,
    }

    /// <param name="tapFunc">Whether a tap counts now.</param>
    /// <param name="onPunchTween">Is held back here, and plays when the rewards pop out.</param>
    public void Setup(Func<bool> tapFunc, Tween? onPunchTween, Action? onFinished)
    {
        (_tapFunc, _onPunchTween, _onFinished) = (tapFunc, onPunchTween?.Paused(), onFinished);
        _itemsParent.SceneObject.ActiveSelf = false;
        _rTRawImage.SceneObject.ActiveSelf = true;

        var stand = SceneObject.Create("RtTargetParent");
        _giftBox = _giftBoxObject.Instantiate(stand.Transform);
        // Set before the stand is handed over, since that call may frame the camera on what it is
        // given. The box hangs on a stand so that its own height and shaking stay apart from any
        // turning of the stand.
        _giftBox.Transform.LocalPosition = new Vector3(0, _giftRelativeHeight, 0);
        _rTRawImage.SetDisplayObject(stand);
        _giftBox.Get<TimelineInLoopOut>()?.PlayIntro();

        _giftShakeInstance = Sounds.Create(_giftShakeHandle.Path);
        _giftShakeInstance?.Start();
        // By default the first shake comes after 1.5 s, and each round then takes 0.5 + 1.2 = 1.7
        // s.
        _shake = new TweenSequence(this)
            .Append(_giftBox.Transform.ShakePosition(_shakeDuration, new Vector3(_posStrength), _posVibration, _posRandomness))
            .Hold(_shakeCooldown)
            .Repeated()
            .After(_initialWaitTime);
    }

    public void CreateItem(Sprite? sprite, int amount)
    {
        var tile = _itemTemplate.Instantiate(_itemsParent).Require<HarmonyLevelUpGiftItem>();
        tile.Setup(sprite, amount);
        _itemList.Add(tile);
    }

    public void CreateCurrencyItem(bool isHardCurrency, int amount) => CreateItem(isHardCurrency ? _hardCurrencySprite : _softCurrencySprite, amount);

    public void OnTap()
    {
        // Before Setup there is no function to ask, and the tap is ignored as well.
        if (_tapFunc?.Invoke() != true)
        {
            return;
        }

        if (_stage == Stage.Wrapped)
        {
            Unwrap();
        }
        else if (_stage == Stage.Shown)
        {
            FlyAway();
        }
    }

    /// <summary>
    /// The box may still be wrapped when this goes away, so the endless shake and its sound are
    /// ended here too.
    /// </summary>
    protected override void OnDestroy() => StopShaking();

    private void StopShaking()
    {
        _shake?.Stop();
        _giftShakeInstance?.Stop();
        _giftShakeInstance = null;
    }

    private void Unwrap()
    {
        // Set before anything plays, so that a second tap cannot open the box again.
        _stage = Stage.Opening;
        _hint.ActiveSelf = false;
        StopShaking();
        _giftBox.Get<TimelineInLoopOut>()?.PlayOutro();
        _itemsParent.LocalScale = Vector3.Zero;
        // The scale is computed now, from the tiles present at the tap. With the default times the
        // next tap counts after 1.6 + 0.35 = 1.95 s.
        new TweenSequence(this)
            .Hold(_openWaitTime)
            .Call(() =>
            {
                Sounds.PlayOnce(_giftOpenHandle.Path);
                _itemsParent.SceneObject.ActiveSelf = true;
                _onPunchTween?.Play();
            })
            .Append(_itemsParent.TweenScale(ScaleThatFits(), _popoutTime).Eased(Ease.OutBack))
            .Join(_itemsParent.TweenPosition(_itemsUnwrappedPosition.Position, _popoutTime))
            .OnComplete(() =>
            {
                _stage = Stage.Shown;
                _hint.ActiveSelf = true;
            });
    }

    /// <summary>A whole season's rewards are wider than the screen.</summary>
    private float ScaleThatFits() => Math.Min(1, (float)MostTilesAtFullSize / Math.Max(1, _itemList.Count));

    private void FlyAway()
    {
        _stage = Stage.Flying;
        _hint.ActiveSelf = false;
        Sounds.PlayOnce(_giftGiveItemsHandle.Path);
        // Without a button to be found, the tiles fly to the origin.
        var target = _findMeManager.Find(_mainMenuButton)?.Transform.Position ?? Vector3.Zero;
        var flight = new TweenSequence(this)
            .Hold(_itemBackGroundFadeTime)
            .Append(_itemsParent.TweenPosition(target, _itemMoveToFinalPositionTime).Eased(Ease.InQuad))
            .Join(_itemsParent.TweenScale(0, _itemMoveToFinalPositionTime).Eased(Ease.InQuad))
            .OnComplete(() => _onFinished?.Invoke());
        // Inserted at time 0, the fades run side by side during the opening hold, so only the
        // pictures are left when the flight starts. By default onFinished is called after 0.2 +
        // 0.5 = 0.7 s.
        _itemList.ForEach(tile => flight.Insert(0, tile.CanvasGroup.FadeTo(0, _itemBackGroundFadeTime)));
    }
}
