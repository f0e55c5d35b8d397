/*
 * Matches the treat in the event by item and by tag separately; a null treat matches neither, and
 * one that fits both fires OnItem first.
 */
namespace Bramblemane.Game;

/// <summary>The player rolls a treat towards an animal.</summary>
public sealed class EventRollBaitNode : ItemOrTagEventNode<Horse.HorseChangedTreatEvent>
{
    public RunnerOutput OnItem;
    public RunnerOutput OnTag;

    protected override void HandleEvent(Horse.HorseChangedTreatEvent ev)
    {
        if (IsItem(ev.Treat))
        {
            ExecutePort(OnItem);
        }

        if (HasTag(ev.Treat))
        {
            ExecutePort(OnTag);
        }
    }
}
