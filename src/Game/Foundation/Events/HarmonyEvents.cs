/*
 * Reports a harmony's progress; level and point changes carry the old value beside the new.
 */
namespace Bramblemane.Game;

public sealed partial class Harmony
{
    public record struct LevelChangedEvent(Harmony Harmony, int PrevLevel, int Level);

    public record struct PointsChangedEvent(Harmony Harmony, int PrevPoints, int Points);

    public record struct RewardsReceived(Harmony Harmony, int Level);
}
