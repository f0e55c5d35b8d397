/*
 * Uses the gate up, then runs a routine in which the companion climbs the spline and the reward is
 * handed out at the top. Send starts CoFetch, which waits for the climb; the climb calls back into
 * OnAscended on arrival. Whether that call came decides at the end between announcing the finish
 * and opening the gate again.
 */
using Moment = Bramblemane.Game.SkillChallenges.SkillChallengeClimbingEvent.Type;

namespace Bramblemane.Game;

/// <summary>Sends the player's companion up to fetch something, once.</summary>
public sealed class ClimbingChallenge : PetChallenge
{
    [Authored]
    [Required]
    private SplineMover _splineMover = null!;

    /// <summary>In seconds, as the next two.</summary>
    [Authored]
    private float _ascendTime = 1;

    [Authored]
    private float _descendTime = 1;

    [Authored]
    private float _topWaitTime = 1;

    public override SkillGateType Type => SkillGateType.Climbing;

    protected override void Send(BasePet pet)
    {
        if (pet.Get<PetClimber>() is not { } climber)
        {
            Log.OE(this, "Could not get Pet Climber");
            return;
        }

        // Locks the gate before the climb starts, so a second activation cannot send the companion
        // while it is under way.
        IsUsedUp = true;
        DisableChallenge();
        StartRoutine(CoFetch(climber));
    }

    private IEnumerator<Wait?> CoFetch(PetClimber climber)
    {
        // Read once, so that the events of one climb agree even if giving changes the reward.
        var (givesReward, hasBeenUp) = (RewardGiver?.Reward is not null, false);
        Announce(Moment.StartedClimb, givesReward);
        yield return climber.Climb(_splineMover, _ascendTime, _descendTime, _topWaitTime, onAscended: () =>
        {
            hasBeenUp = true;
            OnAscended(givesReward);
        });
        if (hasBeenUp)
        {
            Announce(Moment.FinishedClimb, givesReward);
        }
        else
        {
            // The companion was called away before it had anything.
            Reopen();
        }
    }

    private void OnAscended(bool givesReward)
    {
        if (givesReward)
        {
            // The giver cannot be null here, since givesReward was true only with a reward in it.
            RewardGiver!.Give();
        }
        else
        {
            RewardGiver?.StartGraphWithNoReward();
        }

        Announce(Moment.TopOfClimb, givesReward);
    }

    private void Announce(Moment moment, bool givesReward) => EventManager<SkillChallenges.SkillChallengeClimbingEvent>.Invoke(new(Id, moment, givesReward));
}
