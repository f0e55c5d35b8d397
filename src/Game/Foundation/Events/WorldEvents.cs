namespace Bramblemane.Game;

/// <summary>What happens out there.</summary>
public static class World
{
    /// <summary>Something made a noise that animals may hear.</summary>
    public record struct NoiseEvent(NoiseType Type, SceneObject Invoker);

    /// <summary><paramref name="Other"/> entered, left, hit or let go of the trigger volume <paramref name="Sender"/>.</summary>
    public record struct TriggerEvent(TriggerEvent.EventState State, SceneObject Sender, SceneObject Other)
    {
        public enum EventState
        {
            TriggerEnter,
            TriggerExit,
            CollideEnter,
            CollideExit,
        }
    }

    /// <summary>What a thief made of a treat thrown near it.</summary>
    public record struct TreatThiefEvent
    {
        public TreatThiefEvent(TreatThiefBase? thief, Results result)
        {
            Result = result;
            ThiefType = thief switch
            {
                RoamingTreatThief => ThiefTypes.Roaming,
                StaticTreatThief => ThiefTypes.Static,
                _ => ThiefTypes.Unknown,
            };
        }

        public enum ThiefTypes
        {
            Unknown,
            Roaming,
            Static,
        }

        public enum Results
        {
            Success,
            Miss,
            Ignore,
        }

        public ThiefTypes ThiefType { get; set; }

        public Results Result { get; set; }
    }
}
