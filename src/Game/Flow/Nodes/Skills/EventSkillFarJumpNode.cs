/*
 * Passes on far jumps that match both the inherited target filter and the optional skill.
 */
namespace Bramblemane.Game;

/// <summary>A horse jumps far.</summary>
public sealed class EventSkillFarJumpNode : SkillChallengeEventNode<SkillChallenges.FarJumpEvent>
{
    public Skill? TargetSkill;
    public RunnerOutput OnStarted;
    public RunnerOutput OnFinished;

    protected override void HandleEvent(SkillChallenges.FarJumpEvent ev)
    {
        // With TargetSkill unset, only the target counts.
        if (!IsTarget(ev.Id) || (TargetSkill is not null && TargetSkill != ev.RequiredSkill))
        {
            return;
        }

        // Only Preparing and Landed have ports; an event in any other state ends here silently.
        switch (ev.State)
        {
            case SkillChallenges.FarJumpEvent.JumpState.Preparing:
                ExecutePort(OnStarted);
                break;
            case SkillChallenges.FarJumpEvent.JumpState.Landed:
                ExecutePort(OnFinished);
                break;
        }
    }
}
