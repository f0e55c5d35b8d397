namespace Bramblemane.Game;

/// <summary>Tells a trail where the player is, while that is inside its volume.</summary>
public sealed class TrackingSplineProximtyTriggers : Component, ITriggerListener
{
    [Authored]
    [Required]
    private TrackingChallenge _trackingChallenge = null!;

    void ITriggerListener.OnTriggerStay(Collider other)
    {
        if (_trackingChallenge.IsPlayer(other))
        {
            _trackingChallenge.OnPlayerOnTrail(other.Transform.Position);
        }
    }

    void ITriggerListener.OnTriggerExit(Collider other)
    {
        if (_trackingChallenge.IsPlayer(other))
        {
            _trackingChallenge.OnPlayerLeftTrail();
        }
    }
}
