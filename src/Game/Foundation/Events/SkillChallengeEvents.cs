/*
 * Reports progress through skill challenges as plain values, each naming its challenge by a string
 * Id and its stage by a nested enum; the jump and thorn bush events also carry the required skill.
 */
namespace Bramblemane.Game;

/// <summary>Places that only a skilled horse can pass.</summary>
public static class SkillChallenges
{
    public record struct FarJumpEvent(string Id, Skill RequiredSkill, FarJumpEvent.JumpState State)
    {
        public enum JumpState
        {
            Preparing,
            Jumped,
            Landed,
        }
    }

    public record struct SkillGateThornBushEvent(string Id, Skill RequiredSkill, SkillGateThornBushEvent.EatState State)
    {
        public enum EatState
        {
            Preparing,
            Eating,
            Done,
        }
    }

    /// <summary>
    /// The stage is in EventType because the nested enum already takes the name Type, which a
    /// property here cannot share.
    /// </summary>
    public record struct SkillChallengeClimbingEvent(string Id, SkillChallengeClimbingEvent.Type EventType, bool GaveReward)
    {
        public enum Type
        {
            StartedClimb,
            TopOfClimb,
            FinishedClimb,
        }
    }

    public record struct SkillChallengeTrackingEvent(string Id, SkillChallengeTrackingEvent.Type EventType)
    {
        public enum Type
        {
            Enter,
            Finish,
            Exit,
        }
    }
}
