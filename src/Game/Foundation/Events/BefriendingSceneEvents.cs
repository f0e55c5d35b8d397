/*
 * Tells listeners how the befriending scene proceeds, each record struct having its own
 * EventManager channel.
 */
namespace Bramblemane.Game;

/// <summary>The scene that seals a new friendship.</summary>
public static class BefriendingScene
{
    public enum BefriendingSceneToggle
    {
        /// <summary>
        /// As the zero value, this keeps a default event from reading as Entered.
        /// </summary>
        Undefined,
        Entered,
        Closed,
    }

    public record struct OnBefriendingScene(BefriendingSceneToggle BefriendingSceneToggle);

    public record struct BefriendingBarVisualized(Harmony Harmony);

    public record struct NewLevelDotReached(Harmony Harmony, int Level, bool NewTierReached);
}
