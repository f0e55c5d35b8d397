/*
 * Filters climbing events with the inherited IsTarget and runs exactly one port for each event
 * that passes.
 */
namespace Bramblemane.Game;

/// <summary>An animal climbs.</summary>
public sealed class EventSkillChallengeClimbingNode : SkillChallengeEventNode<SkillChallenges.SkillChallengeClimbingEvent>
{
    public RunnerOutput OnStartedClimb;
    public RunnerOutput OnTopOfClimbGaveReward;
    public RunnerOutput OnTopOfClimbNoReward;
    public RunnerOutput FinishedClimb;

    protected override void HandleEvent(SkillChallenges.SkillChallengeClimbingEvent ev)
    {
        if (IsTarget(ev.Id))
        {
            // Start and finish are matched by name; every other type is taken as the top of the
            // climb, where GaveReward decides between the two ports.
            ExecutePort(ev.EventType switch
            {
                SkillChallenges.SkillChallengeClimbingEvent.Type.StartedClimb => OnStartedClimb,
                SkillChallenges.SkillChallengeClimbingEvent.Type.FinishedClimb => FinishedClimb,
                _ => ev.GaveReward ? OnTopOfClimbGaveReward : OnTopOfClimbNoReward,
            });
        }
    }
}
