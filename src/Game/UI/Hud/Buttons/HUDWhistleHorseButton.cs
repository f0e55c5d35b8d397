/*
 * Whistles for the active horse on a click, and is of use only while the player is on foot and
 * there is such a horse. Events about movement, the active horse and horse states each make it
 * check its conditions again.
 */
namespace Bramblemane.Game;

/// <summary>Calls the player's horse, and flashes while it comes.</summary>
public sealed class HUDWhistleHorseButton : HUDRidingButton
{
    public void OnClick()
    {
        if (Player is { } player)
        {
            ActiveHorse?.WhistleFor(player);
        }
    }

    protected override bool IsOfUse(Player player) => !player.Horse.IsMounted && ActiveHorse is not null;

    protected override void SubscribeToEvents()
    {
        base.SubscribeToEvents();
        this.ListenWhileEnabled<Player.ChangedMovementEvent>(OnChangedMovement);
        this.ListenWhileEnabled<Horse.SetActiveEvent>(OnSetActive);
        this.ListenWhileEnabled<Horse.ChangeStateEvent>(OnChangeState);
    }

    private void OnChangedMovement(Player.ChangedMovementEvent changed) => VerifyConditions();

    private void OnSetActive(Horse.SetActiveEvent changed) => VerifyConditions();

    private void OnChangeState(Horse.ChangeStateEvent changed)
    {
        // TameWhistle starts the flash and Tame ends it; a change to another state leaves it as it
        // was.
        if (changed.State is HorseFSM.AIStates.TameWhistle or HorseFSM.AIStates.Tame)
        {
            Flashing = changed.State == HorseFSM.AIStates.TameWhistle;
        }

        // In a place that one enters on foot, the HUD is there before the horse.
        if (changed.Horse == ActiveHorse)
        {
            VerifyConditions();
        }
    }
}
