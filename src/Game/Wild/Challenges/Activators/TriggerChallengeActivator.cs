namespace Bramblemane.Game;

/// <summary>Sets a gate going when the player walks into it.</summary>
public sealed class TriggerChallengeActivator : ChallengeActivator, ITriggerListener
{
    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (Challenge.IsPlayer(other))
        {
            Challenge.TryToActivateChallenge();
        }
    }
}
