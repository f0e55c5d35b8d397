namespace Bramblemane.Game;

/// <summary>
/// The reverse of befriending: an animal comes to the player, who stands on this spot. While the player stands still it
/// comes a step nearer; when the player leaves the spot it goes a step back. It can be delayed but not lost. It comes
/// from where this object faces, once it is switched on.
/// </summary>
public sealed class WaryApproach : Component
{
    [Inject]
    private GameLevel _gameLevel = null!;

    [Authored]
    [Required]
    private StageWalker _animal = null!;

    [Authored]
    [Required]
    private QuestAreaMarker _spot = null!;

    /// <summary>Shown to a player who has left the spot too early.</summary>
    [Authored]
    [Required]
    private SceneObject _wayBack = null!;

    /// <summary>Raised when it stands before the player.</summary>
    [Authored]
    [Required]
    private GenericEvent _arrived = null!;

    /// <summary>Raised when the player has left the spot after that.</summary>
    [Authored]
    [Required]
    private GenericEvent _madeRoom = null!;

    /// <summary>From the animal's feet to its muzzle, to which the distances count.</summary>
    [Authored]
    private float _muzzle = 1.2f;

    [Authored]
    private float _farthest = 14;

    /// <summary>Also how near it comes.</summary>
    [Authored]
    private float _step = 2;

    [Authored]
    private float _stillSeconds = 5;

    private float _stillFor;
    private bool _wasOnSpot;
    private bool _hasComeIn;

    /// <summary>How near it dares to be by now.</summary>
    public float Distance { get; private set; }

    public bool HasArrived { get; private set; }

    protected override void OnStart()
    {
        Distance = _farthest;
    }

    protected override void OnStep()
    {
        var player = _gameLevel.Player!;
        var isOnSpot = _spot.Contains(player.Transform.Position);
        _wayBack.ActiveSelf = !isOnSpot && !HasArrived;
        player.Input.IgnoresClicks = isOnSpot && !HasArrived;
        if (!_animal.IsActiveAndEnabled)
        {
            return;
        }

        var isWalking = _animal.Edge(Transform.Position + (Transform.Forward * (Distance + _muzzle)));
        _hasComeIn |= !isWalking;
        if (HasArrived && !isOnSpot)
        {
            Enabled = false;
            Raise(_madeRoom);
        }
        else if (!HasArrived && isOnSpot && !isWalking && Distance <= _step)
        {
            HasArrived = true;
            Raise(_arrived);
        }
        else
        {
            Consider(isOnSpot, _hasComeIn && player.Controller.IsStandingStill);
        }
    }

    protected override void OnDisable()
    {
        _wayBack.OrNone()?.ActiveSelf = false;
        _gameLevel.Player.OrNone()?.Input.IgnoresClicks = false;
    }

    private static void Raise(GenericEvent occurrence) => EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(occurrence));

    private void Consider(bool isOnSpot, bool isStill)
    {
        _stillFor = isOnSpot && isStill ? _stillFor + Clock.Delta : 0;
        if (_wasOnSpot && !isOnSpot)
        {
            Distance = Math.Min(_farthest, Distance + _step);
        }
        else if (_stillFor >= _stillSeconds)
        {
            (_stillFor, Distance) = (0, Math.Max(_step, Distance - _step));
        }

        _wasOnSpot = isOnSpot;
    }
}
