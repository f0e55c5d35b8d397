/*
 * Turns a choice of companion into a scene object, looked up anew on each call in the current
 * level, the befriending manager or the loaded critters, so the answer can change between calls
 * and may be null.
 */
namespace Bramblemane.Game;

/// <summary>Finds the small animal that the author of a graph means.</summary>
public static class NodeCompanionHelper
{
    private static readonly Injected<BefriendingManager> BefriendingManager = new();

    public enum CompanionType
    {
        None,
        ActiveCompanion,

        /// <summary>The animal that is being befriended.</summary>
        TargetedWildCompanion,
        ClosestWild,
    }

    /// <summary>
    /// A missing level, manager or animal gives null instead of an exception, just as None does.
    /// </summary>
    public static SceneObject? FindCompanion(CompanionType type) => type switch
    {
        CompanionType.ActiveCompanion => GameLevel.Instance?.ActiveCompanion.OrNone()?.SceneObject,
        CompanionType.TargetedWildCompanion => BefriendingManager.Get?.ActiveBefriendingAnimal?.SceneObject,
        CompanionType.ClosestWild => FindClosestWild(),
        _ => null,
    };

    /// <summary>
    /// Squared distances give the same order as real ones without a square root: 3 and 4 away
    /// compare as 9 and 16. Null without a level or player, or when no critter is found, since
    /// MinBy answers null for an empty sequence of references.
    /// </summary>
    public static SceneObject? FindClosestWild() =>
        GameLevel.Instance?.Player is { } player
            ? SceneLoader.FindAll<Critter>()
                .MinBy(critter => Vector3.DistanceSquared(critter.Transform.Position, player.Transform.Position))?.SceneObject
            : null;
}
