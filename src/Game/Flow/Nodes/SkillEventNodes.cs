/*
 * Turns skill events into flow: each node receives an event in HandleEvent, drops it when it does
 * not match the node's filters, and otherwise runs the port for what happened. The climbing,
 * tracking and far jump nodes share IsTarget, which compares the event's id with the configured
 * challenge. The two gate nodes do not use it and filter by gate type instead. A filter that is
 * left unset lets everything through.
 */
namespace Bramblemane.Game;

/// <summary>Events of one skill challenge, or of all of that kind when none is named.</summary>
public abstract class SkillChallengeEventNode<T> : FlowBaseEventManagerNode<T>
{
    public Input<SceneObject> TargetSceneObject;

    /// <summary>The challenge, in whatever scene.</summary>
    public ObjectReference Target;

    /// <summary>
    /// Both filters must agree when both are set, and with neither set any id passes. With only
    /// TargetSceneObject set to an object whose id is "7", an event for "7" passes and one for "8"
    /// does not.
    /// </summary>
    protected bool IsTarget(string id) =>
        (!Target.IsAssigned || Target.Id.ToString() == id)
        && (TargetSceneObject.Read() is not { } target || GetId(target) == id);

    private string? GetId(SceneObject target)
    {
        var id = target.Get<PersistentId>()?.Id.ToString();
        // The null returned here equals no event id, so an object without a PersistentId blocks
        // the event, and the error is logged again for each event that gets this far.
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
            // Any type other than the two named counts as reaching the top, where GaveReward picks
            // the port; a newly added type would land there too.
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
            // Whatever is neither Enter nor Exit runs OnFinish.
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
        // The skill filter is added to the target filter, and an unset TargetSkill accepts any
        // required skill.
        if (!IsTarget(ev.Id) || (TargetSkill is not null && TargetSkill != ev.RequiredSkill))
        {
            return;
        }

        // Other jump states run no port.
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

/// <summary>The player lets an animal show its skill.</summary>
public sealed class EventPlayerActivatedSkillGateNode : FlowBaseEventManagerNode<Player.PlayerActivatedSkillGateEvent>
{
    public SkillGateType SkillGateType;

    public RunnerOutput OnActivatedSkillGate;

    protected override void HandleEvent(Player.PlayerActivatedSkillGateEvent ev)
    {
        // Undefined stands for every gate type, so it must be tested before the comparison.
        if (SkillGateType == SkillGateType.Undefined || SkillGateType == ev.SkillGate.Type)
        {
            ExecutePort(OnActivatedSkillGate);
        }
    }
}

/// <summary>The player comes to a place that asks for a skill, or leaves it.</summary>
public sealed class EventPlayerInSkillGateToggleNode : FlowBaseEventManagerNode<Player.PlayerInSkillGateToggleEvent>
{
    public SkillGateType SkillGateType;

    /// <summary>Whether the player's animal must have the skill or must lack it; left out, it does not matter.</summary>
    public bool? CanPass;

    public RunnerOutput OnEnterSkillGate;

    public RunnerOutput OnExitSkillGate;

    protected override void HandleEvent(Player.PlayerInSkillGateToggleEvent ev)
    {
        // An unset CanPass skips the second test. With CanPass false, a gate whose
        // CanActivateChallenge is true gives false == true, and the event is dropped both on
        // entering and on leaving.
        if ((SkillGateType == SkillGateType.Undefined || SkillGateType == ev.SkillGate.Type)
            && (CanPass is not { } canPass || canPass == ev.SkillGate.CanActivateChallenge))
        {
            ExecutePort(ev.InSkillGate ? OnEnterSkillGate : OnExitSkillGate);
        }
    }
}
