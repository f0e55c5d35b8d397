/*
 * Passes trigger events on to the gate, but only those of the player's own scene object; the gate
 * itself remembers whether the player is near.
 */
namespace Bramblemane.Game;

/// <summary>Tells a gate when the player comes near and goes.</summary>
public sealed class ChallengeAreaTrigger : Component, ITriggerListener
{
    [Authored]
    [Required]
    private Challenge _skillGate = null!;

    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (_skillGate.IsPlayer(other))
        {
            _skillGate.OnPlayerEntered();
        }
    }

    void ITriggerListener.OnTriggerStay(Collider other)
    {
        if (_skillGate.IsPlayer(other))
        {
            _skillGate.OnPlayerStays();
        }
    }

    void ITriggerListener.OnTriggerExit(Collider other)
    {
        if (_skillGate.IsPlayer(other))
        {
            _skillGate.OnPlayerLeft();
        }
    }

    /// <summary>
    /// Comes also when nobody is inside; the gate then does nothing, as it holds no player as near.
    /// </summary>
    protected override void OnDisable() => _skillGate.OnAreaGone();
}
