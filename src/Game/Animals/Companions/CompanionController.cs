namespace Bramblemane.Game;

/// <summary>
/// Floats along with the player: ahead of one who stands, behind one who moves, and never between the player and the player's
/// camera. It withdraws while the player is close to somebody to talk to.
/// </summary>
public sealed class CompanionController : Component
{
    private const float AheadOfStanding = 45;
    private const float BehindMoving = 180;

    /// <summary>The figure, which is switched off while it is away.</summary>
    [Authored]
    [Required]
    private SceneObject _companionObject = null!;

    [Authored]
    private Animator? _animator;

    /// <summary>In degrees a second.</summary>
    [Authored]
    private float _globalRotationSpeed = 140;

    /// <summary>The child that tilts and turns.</summary>
    [Authored]
    [Required]
    private Transform _tweenRotationTransform = null!;

    /// <summary>In degrees to either side.</summary>
    [Authored]
    private Sway _pitch = new();

    [Authored]
    private Sway _yaw = new();

    /// <summary>The child that carries the figure out along its forward axis.</summary>
    [Authored]
    [Required]
    private Transform _tweenDistanceTransform = null!;

    [Authored]
    private float _averageDistanceFromPlayer = 1;

    /// <summary>In metres beyond that distance.</summary>
    [Authored]
    private Sway _breathing = new();

    /// <summary>Seconds that it takes to come out or to withdraw.</summary>
    [Authored]
    private float _hideTweenDuration = 0.6f;

    [Authored]
    private Ease _hideEase = Ease.InOutSine;

    /// <summary>How much higher it floats while the player sits on a horse, or has the own one so near that it would float inside.</summary>
    [Authored]
    private float _heightOverHorse = 1;

    [Inject]
    private GameLevel _gameLevel = null!;

    private Tween? _pitchTween;
    private Tween? _yawTween;
    private Tween? _distanceTween;
    private Vector3 _usualPlace;
    private float _lift;
    private float _aside;
    private bool _isShy;

    /// <summary>True also while it comes out.</summary>
    public bool IsShown { get; private set; }

    /// <summary>It grows as it comes out, so that it never pops up inside the rider.</summary>
    private float Distance
    {
        get => _tweenDistanceTransform.LocalPosition.Z;
        set
        {
            _tweenDistanceTransform.LocalPosition = new Vector3(0, 0, value);
            _tweenRotationTransform.LocalScale = new Vector3(Math.Clamp(value / _averageDistanceFromPlayer, 0.01f, 1));
        }
    }

    public void Setup(bool showInstant) => Show(showInstant);

    public void Show(bool instant)
    {
        _isShy = false;
        _companionObject.ActiveSelf = IsShown = true;
        _distanceTween?.Stop();
        if (instant)
        {
            Distance = _averageDistanceFromPlayer;
            StartRotationalTweenMovement();
        }
        else
        {
            _distanceTween = TweenDistance(_averageDistanceFromPlayer, _hideTweenDuration).Eased(_hideEase).OnComplete(StartDistanceTweenMovement);
        }
    }

    public void Hide(bool instant)
    {
        _isShy = false;
        if (instant)
        {
            HideInstant();
            return;
        }

        IsShown = false;
        _distanceTween?.Stop();
        _distanceTween = TweenDistance(0, _hideTweenDuration).Eased(_hideEase).OnComplete(HideInstant);
    }

    public void HideInstant()
    {
        StopTweenMovements();
        _companionObject.ActiveSelf = IsShown = false;
    }

    public void StartRotationalTweenMovement()
    {
        _pitchTween?.Stop();
        _yawTween?.Stop();
        _tweenRotationTransform.LocalRotation = Turn.FromDegrees(new Vector3(-_pitch.Amplitude, -_yaw.Amplitude, 0));
        _pitchTween = _pitch.Loop(_tweenRotationTransform.TweenTurnBy(new Vector3(2 * _pitch.Amplitude, 0, 0), _pitch.Duration));
        _yawTween = _yaw.Loop(_tweenRotationTransform.TweenTurnBy(new Vector3(0, 2 * _yaw.Amplitude, 0), _yaw.Duration));
    }

    public void StartDistanceTweenMovement()
    {
        _distanceTween?.Stop();
        _distanceTween = _breathing.Loop(TweenDistance(Distance + _breathing.Amplitude, _breathing.Duration));
    }

    public void StopTweenMovements()
    {
        _pitchTween?.Stop();
        _yawTween?.Stop();
        _distanceTween?.Stop();
        _pitchTween = _yawTween = _distanceTween = null;
    }

    protected override void OnWake() => _usualPlace = _tweenRotationTransform.LocalPosition;

    protected override void OnEnable() => this.ListenWhileEnabled<Player.CloseToNPCToggleEvent>(HandlePlayerCloseToNPCToggleEvent);

    protected override void OnDisable() => StopTweenMovements();

    protected override void OnLateStep()
    {
        const float LiftPerSecond = 3;
        if (_gameLevel.Player is not { } player)
        {
            return;
        }

        var isStanding = player.Controller.IsStandingStill;
        _animator?.SetInt("animation", isStanding ? 0 : 1);
        _lift = float.Lerp(_lift, IsAtHorse(player) ? _heightOverHorse : 0, LiftPerSecond * Clock.Delta);
        Transform.Position = player.Transform.Position + new Vector3(0, _lift, 0);
        Transform.TurnTowards(Turn.YawOf(player.Transform.Forward) + (isStanding ? AheadOfStanding : BehindMoving), _globalRotationSpeed);
        ClearView(player.Transform.Position);
    }

    private bool IsAtHorse(Player player)
    {
        const float Near = 3;
        return player.Horse.IsMounted
            || (_gameLevel.ActiveHorse.OrNone() is { } horse && Vector3.Distance(horse.Transform.Position, player.Transform.Position) < Near);
    }

    /// <summary>Sways aside where it would hide the player. Views that were chosen for what they show leave it alone.</summary>
    private void ClearView(Vector3 player)
    {
        const float Clear = 0.75f;
        const float AsidePerSecond = 5;
        var place = Vector3.Transform(_usualPlace, _tweenDistanceTransform.World);
        var wanted = 0f;
        var right = Vector3.Zero;
        if (Camera.Main is { Clearance: > 0 } camera)
        {
            right = camera.Transform.Right;
            var (aside, nearer) = (Vector3.Dot(place - player, right), Vector3.Dot(player - place, camera.Transform.Forward.Flattened()));
            var side = MathF.Sign(aside + _aside) < 0 ? -1 : 1;
            wanted = nearer > 0 ? side * MathF.Max(0, Clear - (side * aside)) : 0;
        }

        _aside = float.Lerp(_aside, wanted, AsidePerSecond * Clock.Delta);
        _tweenRotationTransform.Position = place + (right * _aside);
    }

    private ValueTween<float> TweenDistance(float distance, float seconds) => Tweens.Move(this, () => Distance, value => Distance = value, distance, seconds);

    /// <summary>Only one that withdrew for this comes back for it: a story may have sent it away.</summary>
    private void HandlePlayerCloseToNPCToggleEvent(Player.CloseToNPCToggleEvent raised)
    {
        if (raised.NPCInTrigger && IsShown)
        {
            Hide(instant: false);
            _isShy = true;
        }
        else if (!raised.NPCInTrigger && _isShy)
        {
            Show(instant: false);
        }
    }

    /// <summary>A slow movement without end.</summary>
    public sealed class Sway
    {
        public float Amplitude;

        /// <summary>Seconds for one way.</summary>
        public float Duration = 1;

        public Ease Ease = Ease.InOutSine;
        public LoopKind LoopType = LoopKind.Yoyo;

        public Tween Loop(Tween tween) => tween.Eased(Ease).Repeated(Tween.Endless, LoopType);
    }
}
