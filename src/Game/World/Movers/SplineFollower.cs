/*
 * Moves its own object to the point of a spline closest to a target, or onto the target itself
 * when that is inside a closed spline. The target is looked up on enabling, and afterwards only
 * the player's change event replaces it. OnStep checks at intervals; when neither case holds, the
 * object stays where it was.
 */
namespace Bramblemane.Game;

/// <summary>
/// Stays on a spline as near as it can to somebody who passes: the sound of a brook. Whoever stands within a closed spline
/// has it with them.
/// </summary>
public sealed class SplineFollower : Component
{
    private const int FramesBetweenChecks = 4;
    private const float TargetWindingValue = 359;

    [Inject]
    private ActorManager? _actorManager = null;

    private Transform? _compareTransform;
    private int _frameCounter;

    [Authored]
    [Required]
    private BezierSpline _spline = null!;

    /// <summary>
    /// Despite its name, the distance to an anchor below which the object still follows.
    /// </summary>
    [Authored]
    private float _minFollowDistance = 15;

    /// <summary>The first of these that is set says whom to follow.</summary>
    [Authored]
    private bool _followPlayer;

    [Authored]
    private Transform? _followTransform;

    [Authored]
    private ObjectReference _followGuidReference;

    [Authored]
    private ActorProfile? _followActor;

    protected override void OnEnable()
    {
        _compareTransform = FindTarget();
        // Starts full, so the first step with a living target checks at once. After that the
        // counter climbs from 0 to 4 between checks, which makes it every fifth step.
        _frameCounter = FramesBetweenChecks;
        if (_followPlayer)
        {
            this.ListenWhileEnabled<Player.ChangedEvent>(OnPlayerChanged);
        }
    }

    protected override void OnStep()
    {
        if (_compareTransform is not { SceneObject.IsDestroyed: false } target)
        {
            return;
        }

        if (_frameCounter < FramesBetweenChecks)
        {
            _frameCounter++;
            return;
        }

        _frameCounter = 0;
        if (_spline.Loop && IsInside(target.Position))
        {
            Transform.Position = target.Position;
        }
        else if (IsNear(target.Position))
        {
            Transform.Position = _spline.GetClosestPoint(target.Position);
        }
    }

    private Transform? FindTarget()
    {
        // The choice is final: without a player this gives null and tries no other source, and
        // OnPlayerChanged fills the target in later.
        if (_followPlayer)
        {
            return GameLevel.Instance?.Player?.Transform;
        }

        if (_followTransform is not null)
        {
            return _followTransform;
        }

        return _followGuidReference.IsAssigned
            ? _followGuidReference.Object?.Transform
            : _followActor is null ? null : _actorManager?.GetFromActor(_followActor, searchInactive: false)?.Transform;
    }

    private void OnPlayerChanged(Player.ChangedEvent changed) => _compareTransform = changed.Player.Transform;

    /// <summary>Seen from inside, the anchors of a closed way lie all around.</summary>
    private bool IsInside(Vector3 position)
    {
        var winding = 0f;
        // Anchors are every third control point. In the middle of a square whose fifth anchor lies
        // on the first, four turns of 90 degrees make 360, just above the limit; from far outside
        // the turns stay small.
        for (var anchor = 3; anchor < _spline.ControlPointCount; anchor += 3)
        {
            var from = (_spline.GetControlPointWorld(anchor - 3) - position).Flattened();
            var to = (_spline.GetControlPointWorld(anchor) - position).Flattened();
            winding += MathF.Abs(Turn.Difference(Turn.YawOf(from), Turn.YawOf(to)));
        }

        return winding > TargetWindingValue;
    }

    private bool IsNear(Vector3 position)
    {
        // Measures to the anchors, not to the curve, so their spacing counts: halfway between two
        // that are 40 apart, both are 20 away and a limit of 15 is not met.
        for (var anchor = 0; anchor < _spline.ControlPointCount; anchor += 3)
        {
            if ((_spline.GetControlPointWorld(anchor) - position).Flattened().Length() < _minFollowDistance)
            {
                return true;
            }
        }

        return false;
    }
}
