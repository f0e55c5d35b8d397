namespace Bramblemane.Game;

/// <summary>
/// Keeps somebody at their work until the player wants something of them. The object itself may point at the player at any time; the figure
/// under it stays turned to its work, and steps round only when it has a reason to.
/// </summary>
public sealed class Handiwork : Component
{
    private const float DegreesPerSecond = 220;

    /// <summary>A smaller turn needs no steps.</summary>
    private const float SteppedDegrees = 20;

    private static readonly int Working = Animator.Hash("Working");
    private static readonly int Turning = Animator.Hash("Turning");

    [Sibling]
    private CharacterAnims _anims = null!;

    [Sibling]
    private CharacterMover _mover = null!;

    private float _workHeading;
    private float _heading;
    private bool _isAddressed;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Authored]
    [Required]
    private Animator _figure = null!;

    /// <summary>They look up at whoever stands this near, even without a word.</summary>
    [Authored]
    private float _lookUpDistance = 2;

    /// <summary>A talk is over when the player has gone this far.</summary>
    [Authored]
    private float _leaveDistance = 4.5f;

    protected override void OnWake()
    {
        _heading = _workHeading = Turn.YawOf(Transform.Forward);
    }

    protected override void OnEnable() =>
        this.ListenWhileEnabled<Player.TalkedToNPCEvent>(talked => _isAddressed = talked.NPC == SceneObject);

    protected override void OnLateStep()
    {
        var distance = _gameLevel.Player is { } player ? Vector3.Distance(Transform.Position, player.Transform.Position) : float.PositiveInfinity;
        _isAddressed &= distance < _leaveDistance;
        var isCalledAway = _isAddressed || distance < _lookUpDistance || _anims.IsInActionAnimation || _mover.SpeedBy01 > 0;

        var toTurn = Turn.Difference(_heading, isCalledAway ? Turn.YawOf(Transform.Forward) : _workHeading);
        var most = DegreesPerSecond * Clock.Delta;
        _heading += Math.Clamp(toTurn, -most, most);
        _figure.Transform.Rotation = Turn.Yaw(_heading);

        var isTurning = Math.Abs(toTurn) > SteppedDegrees;
        _figure.SetBool(Turning, isTurning);
        _figure.SetBool(Working, !isCalledAway && !isTurning);
    }
}
