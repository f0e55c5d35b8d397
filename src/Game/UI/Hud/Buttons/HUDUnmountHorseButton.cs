/*
 * Dismounts the player on a click, and is of use only while the player is mounted and the active
 * horse has CanMount set.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player get off the horse.</summary>
public sealed class HUDUnmountHorseButton : HUDRidingButton
{
    public void OnClick() => Player?.Horse.Dismount();

    protected override bool IsOfUse(Player player) => player.Horse.IsMounted && ActiveHorse is { CanMount: true };

    protected override void SubscribeToEvents()
    {
        base.SubscribeToEvents();
        this.ListenWhileEnabled<Player.ChangedMountEvent>(OnChangedMount);
    }

    private void OnChangedMount(Player.ChangedMountEvent changed) => VerifyConditions();
}
