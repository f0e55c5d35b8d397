namespace Bramblemane.Game;

/// <summary>Sends somebody along the spline beside it for good: the mill's cat on its round, jackdaws over a roof.</summary>
public sealed class Stroller : Component
{
    private static readonly int AnimationHash = Animator.Hash("animation");
    private static readonly int ForwardHash = Animator.Hash("Forward");

    [Sibling]
    private SplineMover _mover = null!;

    [Sibling]
    private BezierSpline _spline = null!;

    private Animator? _animator;

    /// <summary>Units a second.</summary>
    [Authored]
    private float _speed = 1;

    [Authored]
    private SplineMovementType _movementType = SplineMovementType.Loop;

    /// <summary>The number of what a small animal does on its way.</summary>
    [Authored]
    private int _animation = 1;

    /// <summary>For a horse, in place of an animation: 0.5 walks and 1 gallops. It stands when the way is over.</summary>
    [Authored]
    private float _gait = 0;

    /// <summary>Walks on the land, whatever height the spline has.</summary>
    [Authored]
    private bool _isOnGround = true;

    /// <summary>Above 0 it leads the player: it waits while they are further away than so many metres.</summary>
    [Authored]
    private float _waitsBeyond = 0;

    protected override void OnStart()
    {
        _mover.Move(_movementType, _spline.ApproximateLength / _speed);
        _animator = _mover.MoverObject?.GetInChildren<Animator>(inactiveToo: true);
    }

    /// <summary>Repeated in every step, because animators forget their parameters while they are switched off.</summary>
    protected override void OnStep()
    {
        // The mover has just placed it at the spline's height, and the rest of the step must not find it there.
        PutOnGround();
        _mover.IsHeld = _waitsBeyond > 0
            && _mover.MoverObject.OrNone() is { } leader
            && GameLevel.Instance?.Player is { } player
            && Vector3.Distance(leader.Transform.Position, player.Transform.Position) > _waitsBeyond;
        if (_gait > 0)
        {
            _animator.OrNone()?.SetFloat(ForwardHash, _mover.IsMoving ? _gait : 0);
        }
        else
        {
            _animator.OrNone()?.SetInt(AnimationHash, _mover.IsHeld ? 0 : _animation);
        }
    }

    protected override void OnLateStep() => PutOnGround();

    private void PutOnGround()
    {
        if (_isOnGround && Terrain.Current is { } terrain && _mover.MoverObject.OrNone()?.Transform is { } stroller)
        {
            var place = stroller.Position;
            stroller.Position = place with { Y = terrain.HeightAt(place.X, place.Z) };
        }
    }
}
