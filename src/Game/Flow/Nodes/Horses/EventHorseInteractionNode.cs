/*
 * Runs OnEvent when the horse that Target stands for is the one in the event and the kind of
 * interaction fits. The outputs read from that event too, and AnimalId looks up the player's id
 * for the horse's entry.
 */
namespace Bramblemane.Game;

/// <summary>The player does something with a horse.</summary>
public sealed class EventHorseInteractionNode : FlowBaseEventManagerNode<Horse.InteractionEvent>
{
    public NodeHorseHelper.HorseType Target;

    /// <summary>
    /// Left alone, the node hears brushing only; AnyInteraction has to be chosen to hear the rest.
    /// </summary>
    public Horse.InteractionEvent.EventType EventType = Horse.InteractionEvent.EventType.Brush;

    public RunnerOutput OnEvent;

    [Output]
    public int AnimalId
    {
        get
        {
            // No horse, no data and no entry all end in this error; there is no fallback id.
            var entry = NodeHorseHelper.FindHorse(Target, GetEventData().Horse)?.HorseData.Data?.Entry
                ?? throw NodeError("Horse is missing a Horse Entry and can therefore not have a Animal ID");
            return User.Animals.TryGetAnimalId(entry, out var id)
                ? id
                : throw NodeError("Could not get Animal Id from Horse Entry.");
        }
    }

    /// <summary>The number of the emote that the player chose.</summary>
    [Output]
    public int FriendshipEventIndex => Horse.InteractionEvent.GetIntByEventType(GetEventData().Type);

    protected override void HandleEvent(Horse.InteractionEvent ev)
    {
        if (NodeHorseHelper.FindHorse(Target, ev.Horse) == ev.Horse
            && (EventType == Horse.InteractionEvent.EventType.AnyInteraction || EventType == ev.Type))
        {
            ExecutePort(OnEvent);
        }
    }
}
