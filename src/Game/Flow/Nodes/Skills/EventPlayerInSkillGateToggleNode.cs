namespace Bramblemane.Game;

/// <summary>The player comes to a place that asks for a skill, or leaves it.</summary>
public sealed class EventPlayerInSkillGateToggleNode : FlowBaseEventManagerNode<Player.PlayerInSkillGateToggleEvent>
{
    public SkillGateType SkillGateType;

    /// <summary>Whether the player's animal must have the skill or must lack it; left out, it does not matter.</summary>
    public ValidationType Validation;

    public RunnerOutput OnEnterSkillGate;

    public RunnerOutput OnExitSkillGate;

    public enum ValidationType
    {
        Undefined,
        WhenPlayerCanPass,
        WhenPlayerCanNotPass,
    }

    protected override void HandleEvent(Player.PlayerInSkillGateToggleEvent ev)
    {
        if ((SkillGateType == SkillGateType.Undefined || SkillGateType == ev.SkillGate.Type)
            && (Validation == ValidationType.Undefined || (Validation == ValidationType.WhenPlayerCanPass) == ev.SkillGate.CanActivateChallenge))
        {
            ExecutePort(ev.InSkillGate ? OnEnterSkillGate : OnExitSkillGate);
        }
    }
}
