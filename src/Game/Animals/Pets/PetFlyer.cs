namespace Bramblemane.Game;

/// <summary>A pet that flies after its owner, hovers when the owner stops, and then lands.</summary>
public sealed class PetFlyer : PetTypeA
{
    public const int IdIdleFly = 8;

    private const float LeastFlight = 0.01f;

    /// <summary>Seconds of hovering before it lands.</summary>
    [Authored]
    private float _landingWaitTime = 0.5f;

    /// <summary>Seconds that landing takes, and taking off.</summary>
    [Authored]
    private float _landingTime = 0.5f;

    /// <summary>The square of the way that the owner must go before it takes off again.</summary>
    [Authored]
    private float _ownerMovementBeforeFollowing = 1;

    /// <summary>The child that shows it, at the height at which it flies.</summary>
    [Authored]
    [Required]
    private Transform _modelTransform = null!;

    private float _normalHeight;
    private float _secondsHovered;
    private Vector3 _ownerPositionWhenStopping;

    public bool HasLanded { get; private set; }

    protected override void OnStart() => _normalHeight = _modelTransform.LocalPosition.Y;

    protected override void Follow()
    {
        HasLanded &= Vector3.DistanceSquared(Owner.Transform.Position, _ownerPositionWhenStopping) <= _ownerMovementBeforeFollowing;
        if (HasLanded)
        {
            FlyTowardsHeight(0);
            return;
        }

        FlyTowardsHeight(_normalHeight);
        FollowOwner();
        _secondsHovered = MoveDelta > LeastFlight ? 0 : _secondsHovered + Clock.Delta;
        if (_secondsHovered > _landingWaitTime)
        {
            (HasLanded, _secondsHovered, _ownerPositionWhenStopping) = (true, 0, Owner.Transform.Position);
        }

        SetAnimation(HasLanded ? IdIdle : _secondsHovered > 0 ? IdIdleFly : IdRun);
    }

    private void FlyTowardsHeight(float height)
    {
        var place = _modelTransform.LocalPosition;
        var most = _normalHeight * Clock.Delta / _landingTime;
        _modelTransform.LocalPosition = place with { Y = place.Y + Math.Clamp(height - place.Y, -most, most) };
    }
}
