namespace Bramblemane.Game;

/// <summary>Lets the player get off the horse.</summary>
public sealed class HUDUnmountHorseButton : HUDRidingButton
{
    public void OnClick() => Player?.Horse.Dismount();

    protected override bool IsOfUse(Player player) => player.Horse.IsMounted && ActiveHorse is { CanMount: true };

    protected override void SubscribeToEvents()
    {
        base.SubscribeToEvents();
        EventManager<Player.ChangedMountEvent>.Subscribe(OnChangedMount);
    }

    protected override void UnsubscribeToEvents()
    {
        base.UnsubscribeToEvents();
        EventManager<Player.ChangedMountEvent>.Unsubscribe(OnChangedMount);
    }

    private void OnChangedMount(Player.ChangedMountEvent changed) => VerifyConditions();
}
