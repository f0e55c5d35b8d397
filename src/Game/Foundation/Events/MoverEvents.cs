/*
 * Reports movement of any mover; the player's events of the same names are separate types, so a
 * handler of Player.StoppedEvent hears nothing raised here.
 */
namespace Bramblemane.Game;

/// <summary>What walks through the world: riders, horses, critters and villagers.</summary>
public static class Mover
{
    public record struct ChangedSpeedEvent(MoverBehaviour Mover, MoverSpeedType Speed)
    {
        /// <summary>
        /// Asks the mover on each read and stores nothing, so equality compares only Mover and
        /// Speed.
        /// </summary>
        public readonly SceneObject SceneObject => Mover.SceneObject;
    }

    public record struct StoppedEvent(MoverBehaviour Mover, Vector3 Position)
    {
        public readonly SceneObject SceneObject => Mover.SceneObject;
    }

    public record struct TeleportedToEvent(MoverBehaviour Mover, Vector3 Position)
    {
        public readonly SceneObject SceneObject => Mover.SceneObject;
    }

    /// <summary>
    /// Carries a direction without a destination, unlike WalkingToPositionEvent.
    /// </summary>
    public record struct WalkingDirectionEvent(MoverBehaviour Mover, Vector3 Direction)
    {
        public readonly SceneObject SceneObject => Mover.SceneObject;
    }

    public record struct WalkingToPositionEvent(MoverBehaviour Mover, Vector3 Point)
    {
        public readonly SceneObject SceneObject => Mover.SceneObject;
    }
}
