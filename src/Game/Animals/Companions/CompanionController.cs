namespace Bramblemane.Game;

/// <summary>
/// Floats along with the player: ahead of one who stands, behind one who moves. It withdraws while the player is close
/// to somebody to talk to.
/// </summary>
public sealed class CompanionController : Component
{
    private const float AheadOfStanding = 45;
    private const float BehindMoving = 180;

    /// <summary>The figure, a child that is switched off while it is away.</summary>
    [Required, Authored]
    private Transform _companionObject = null!;

    [Authored]
    private Animator? _animator = null;

    [Authored]
    private float _averageDistanceFromPlayer = 1;

    [Authored]
    private float _height = 1.5f;

    /// <summary>Added while the player sits on a horse.</summary>
    [Authored]
    private float _heightOfRiders = 1;

    /// <summary>In degrees a second.</summary>
    [Authored]
    private float _globalRotationSpeed = 140;

    /// <summary>How many seconds it takes to come out or to withdraw.</summary>
    [Authored]
    private float _hideDuration = 0.6f;

    private bool _isWanted;
    private float _presence;
    private float _heading;
    private float _currentHeight;

    public void Show(bool instant) => SetWanted(true, instant);

    public void Hide(bool instant) => SetWanted(false, instant);

    protected override void OnEnable() => this.ListenWhileEnabled<Player.CloseToNPCToggleEvent>(HandlePlayerCloseToNPCToggleEvent);

    protected override void OnLateStep()
    {
        if (GameLevel.Instance?.Player is not { } player)
        {
            return;
        }

        var isStanding = player.Controller.IsStandingStill;
        var wanted = Turn.YawOf(player.Transform.Forward) + (isStanding ? AheadOfStanding : BehindMoving);
        var turn = _globalRotationSpeed * Clock.Delta;
        _heading += Math.Clamp(Turn.Difference(_heading, wanted), -turn, turn);
        _currentHeight = float.Lerp(_currentHeight, _height + (player.Horse.IsMounted ? _heightOfRiders : 0), Math.Min(1, 3 * Clock.Delta));
        _animator?.SetInt("animation", isStanding ? 0 : 1);
        Transform.SetPose(player.Transform.Position, Turn.FromDegrees(new Vector3(0, _heading, 0)));
        SetPresence(_presence + ((_isWanted ? Clock.Delta : -Clock.Delta) / _hideDuration));
    }

    private void HandlePlayerCloseToNPCToggleEvent(Player.CloseToNPCToggleEvent raised) => SetWanted(!raised.NPCInTrigger, instant: false);

    private void SetWanted(bool isWanted, bool instant)
    {
        _isWanted = isWanted;
        if (instant)
        {
            _currentHeight = _height;
            SetPresence(isWanted ? 1 : 0);
        }
    }

    /// <summary>From 0, away, to 1, at its usual distance.</summary>
    private void SetPresence(float presence)
    {
        _presence = Math.Clamp(presence, 0, 1);
        var share = Easing.At(Ease.InOutSine, _presence);
        _companionObject.SceneObject.ActiveSelf = _presence > 0;
        _companionObject.LocalPosition = new Vector3(0, _currentHeight, _averageDistanceFromPlayer * share);
        _companionObject.LocalScale = new Vector3(Math.Max(share, 0.01f));
    }
}
