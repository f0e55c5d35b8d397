/*
 * Passes on the events of one thief type and picks the output by how the attempt ended.
 */
namespace Bramblemane.Game;

/// <summary>A thief goes for a treat.</summary>
public sealed class EventTreatThiefNode : FlowBaseEventManagerNode<World.TreatThiefEvent>
{
    /// <summary>
    /// Must equal the event's type; no value stands for all thieves.
    /// </summary>
    public World.TreatThiefEvent.ThiefTypes ThiefType;
    public RunnerOutput OnSuccess;
    public RunnerOutput OnMiss;
    /// <summary>
    /// Also runs for results other than Success and Miss.
    /// </summary>
    public RunnerOutput OnIgnore;

    protected override void HandleEvent(World.TreatThiefEvent ev)
    {
        if (ev.ThiefType == ThiefType)
        {
            ExecutePort(ev.Result switch
            {
                World.TreatThiefEvent.Results.Success => OnSuccess,
                World.TreatThiefEvent.Results.Miss => OnMiss,
                _ => OnIgnore,
            });
        }
    }
}
