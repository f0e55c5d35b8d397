/*
 * Runs OnEaten only for the Done state of a bush that passes the inherited IsTarget; events in
 * other states are ignored.
 */
namespace Bramblemane.Game;

/// <summary>A thorn bush has been eaten.</summary>
public sealed class EventSkillThornBushNode : SkillChallengeEventNode<SkillChallenges.SkillGateThornBushEvent>
{
    public RunnerOutput OnEaten;

    protected override void HandleEvent(SkillChallenges.SkillGateThornBushEvent ev)
    {
        if (IsTarget(ev.Id) && ev.State == SkillChallenges.SkillGateThornBushEvent.EatState.Done)
        {
            ExecutePort(OnEaten);
        }
    }
}
