namespace Bramblemane.Game;

/// <summary>Finds the horse that the author of a graph means.</summary>
public static class NodeHorseHelper
{
    private static readonly Injected<BefriendingManager> BefriendingManager = new();

    public enum HorseType
    {
        None,
        ActiveHorse,
        RidingHorse,

        /// <summary>The one that is being befriended.</summary>
        TargetedWildHorse,

        /// <summary>The one that an event is about.</summary>
        EventHorse,

        /// <summary>The one that an event is about, unless it is wild.</summary>
        BefriendedHorse,

        /// <summary>The nearest wild one that would come along.</summary>
        ClosestWildBefriended,
    }

    public static Horse? FindHorse(HorseType type, Horse? eventHorse = null) => type switch
    {
        HorseType.ActiveHorse => GameLevel.Instance?.ActiveHorse.OrNone(),
        HorseType.RidingHorse => GameLevel.Instance?.Player?.Horse.MountedHorse,
        HorseType.TargetedWildHorse => BefriendingManager.Get?.ActiveBefriendingAnimal as Horse,
        HorseType.EventHorse => eventHorse ?? throw NoEvent(),
        HorseType.BefriendedHorse => (eventHorse ?? throw NoEvent()).IsWild ? null : eventHorse,
        HorseType.ClosestWildBefriended => FindClosestWildBefriended(),
        _ => null,
    };

    public static Horse? FindClosestWildBefriended() =>
        GameLevel.Instance?.Player is { } player
            ? SceneLoader.FindAll<Horse>()
                .Where(horse => horse.IsWild && horse.FSM.CurrentState == HorseFSM.AIStates.Docile)
                .MinBy(horse => Vector3.DistanceSquared(horse.Transform.Position, player.Transform.Position))
            : null;

    private static InvalidOperationException NoEvent() => new("Use FindHorse that takes a EventHorse parameter");
}
