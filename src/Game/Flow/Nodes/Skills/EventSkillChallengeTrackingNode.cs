/*
 * Filters tracking events with the inherited IsTarget, then runs one port for each that passes.
 */
namespace Bramblemane.Game;

/// <summary>An animal follows a track.</summary>
public sealed class EventSkillChallengeTrackingNode : SkillChallengeEventNode<SkillChallenges.SkillChallengeTrackingEvent>
{
    public RunnerOutput OnEnter;
    public RunnerOutput OnExit;
    public RunnerOutput OnFinish;

    protected override void HandleEvent(SkillChallenges.SkillChallengeTrackingEvent ev)
    {
        if (IsTarget(ev.Id))
        {
            // OnFinish is the fallback, so any type besides Enter and Exit, even one added later,
            // runs it.
            ExecutePort(ev.EventType switch
            {
                SkillChallenges.SkillChallengeTrackingEvent.Type.Enter => OnEnter,
                SkillChallenges.SkillChallengeTrackingEvent.Type.Exit => OnExit,
                _ => OnFinish,
            });
        }
    }
}
