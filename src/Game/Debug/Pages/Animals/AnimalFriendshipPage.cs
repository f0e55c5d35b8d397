/*
 * Writes the care button first, as it needs no horse, then the points and levels of the active
 * horse; each click rebuilds the page, so both captions are read anew.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Changes the friendship with the mount that is with the player.</summary>
public sealed class AnimalFriendshipPage : Page
{
    public override string Title => "Animal Friendship";

    protected override void Setup()
    {
        var horses = User.Horses;
        Rows.Add("Care").Button("Reset all cooldowns", horses.ResetAllFriendshipCooldowns);
        // A horse without an entry ends here too, since friendship is looked up by entry.
        if (GameLevel.Instance!.ActiveHorse.OrNone() is not { HorseData.Data.Entry: { } entry } horse)
        {
            Rows.AddText("No active horse");
            return;
        }

        Rows.Add($"Points: {horses.GetFriendship(entry)}").Amounts(points => horses.AddFriendship(entry, points, horse.SceneObject, ignoreBoost: true), 50, 100);
        Rows.Add($"Level: {horses.GetFriendshipLevelAndPercent(entry).Level}")
            .Levels(level => horses.ForceSetFriendShipLevel(entry, level, horse.SceneObject), 1, 5);
    }
}
