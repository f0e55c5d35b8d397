/*
 * Chooses the window that follows a trip once the base class has ended it: a share below 0.1 opens
 * the one without loot, and from 0.1 on the base class opens the loot.
 */
namespace Bramblemane.Game;

/// <summary>Calls a horse back before its trip is over.</summary>
public sealed class ForageCancelWindow : ForageReturnWindow
{
    [Authored]
    [Required]
    [Opens<ForageNoLootWindow>]
    private WindowHandle _forageNoLootHandle = null!;

    protected override void ShowLoot(ForageSceneType scene, float done, int friendshipLevel)
    {
        if (done < ForageLoot.LeastShareOfTrip)
        {
            Windows.OpenWindow(_forageNoLootHandle);
            return;
        }

        base.ShowLoot(scene, done, friendshipLevel);
    }
}
