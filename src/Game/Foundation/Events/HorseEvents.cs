namespace Bramblemane.Game;

public sealed partial class Horse
{
    public record struct SetActiveEvent(Horse Horse);

    public record struct ChangeStateEvent(HorseFSM.AIStates State, HorseFSM.AIStates FromState, Horse Horse);

    public record struct FoalDevelopmentEvent(HorseManager.DevelopmentState FoalState, HorseEntry HorseEntry);

    /// <summary>A treat rolls towards the animal.</summary>
    public record struct HorseChangedTreatEvent(HorseChangedTreatEvent.EventType Type, AssetDBEntryAsset Treat)
    {
        public enum EventType
        {
            RollBait,
        }
    }

    public record struct FinishedEatingBait(Species Species);

    /// <summary>Something made the wild animal more anxious.</summary>
    public record struct HitPointsAddedEvent(WildAnimal Animal);

    public record struct InteractionEvent(InteractionEvent.EventType Type, Horse Horse)
    {
        private static readonly EventType[] ByEmote =
            [EventType.Brush, EventType.Treat, EventType.Pet, EventType.Hug, EventType.MountQuest, EventType.Talk];

        public enum EventType
        {
            Undefined,
            Talk,
            Brush,
            Hug,
            Treat,
            MountQuest,

            /// <summary>Never raised: listeners use it for "whatever the player did".</summary>
            AnyInteraction,
            Pet,
        }

        /// <summary>The interaction that the player-and-horse emote of that index stands for.</summary>
        public static EventType GetEventTypeByInt(int emoteIndex) =>
            (uint)emoteIndex < ByEmote.Length
                ? ByEmote[emoteIndex]
                : throw new ArgumentException($"EmoteIndex: {emoteIndex}is not connected to any enum");

        /// <summary>The other way round; -1 for what no emote stands for.</summary>
        public static int GetIntByEventType(EventType type) => Array.IndexOf(ByEmote, type);
    }
}
