namespace Bramblemane.Game;

/// <summary>Events of one skill challenge, or of all of that kind when none is named.</summary>
public abstract class SkillChallengeEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<SceneObject> TargetSceneObject;

    /// <summary>The challenge, in whatever scene.</summary>
    public ObjectReference Target;

    protected bool IsTarget(string id) =>
        (!Target.IsAssigned || Target.Id.ToString() == id)
        && (TargetSceneObject.Read() is not { } target || GetId(target) == id);

    private string? GetId(SceneObject target)
    {
        var id = target.Get<PersistentId>()?.Id.ToString();
        if (id is null)
        {
            Log.OE(this, "No guid component found on sceneObject");
        }

        return id;
    }
}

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
            ExecutePort(ev.EventType switch
            {
                SkillChallenges.SkillChallengeClimbingEvent.Type.StartedClimb => OnStartedClimb,
                SkillChallenges.SkillChallengeClimbingEvent.Type.FinishedClimb => FinishedClimb,
                _ => ev.GaveReward ? OnTopOfClimbGaveReward : OnTopOfClimbNoReward,
            });
        }
    }
}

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
            ExecutePort(ev.EventType switch
            {
                SkillChallenges.SkillChallengeTrackingEvent.Type.Enter => OnEnter,
                SkillChallenges.SkillChallengeTrackingEvent.Type.Exit => OnExit,
                _ => OnFinish,
            });
        }
    }
}

/// <summary>A horse jumps far.</summary>
public sealed class EventSkillFarJumpNode : SkillChallengeEventNode<SkillChallenges.FarJumpEvent>
{
    public Skill? TargetSkill;
    public RunnerOutput OnStarted;
    public RunnerOutput OnFinished;

    protected override void HandleEvent(SkillChallenges.FarJumpEvent ev)
    {
        if (!IsTarget(ev.Id) || (TargetSkill is not null && TargetSkill != ev.RequiredSkill))
        {
            return;
        }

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
