/*
 * Runs its port for each activated gate whose type equals SkillGateType, or for every gate when
 * that is Undefined; no particular gate can be chosen here.
 */
namespace Bramblemane.Game;

/// <summary>The player lets an animal show its skill.</summary>
public sealed class EventPlayerActivatedSkillGateNode : FlowBaseEventManagerNode<Player.PlayerActivatedSkillGateEvent>
{
    public SkillGateType SkillGateType;

    public RunnerOutput OnActivatedSkillGate;

    protected override void HandleEvent(Player.PlayerActivatedSkillGateEvent ev)
    {
        if (SkillGateType == SkillGateType.Undefined || SkillGateType == ev.SkillGate.Type)
        {
            ExecutePort(OnActivatedSkillGate);
        }
    }
}
