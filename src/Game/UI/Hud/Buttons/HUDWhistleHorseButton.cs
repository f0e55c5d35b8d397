namespace Bramblemane.Game;

/// <summary>Calls the player's horse, and flashes while it comes.</summary>
public sealed class HUDWhistleHorseButton : HUDRidingButton
{
    private UIStandardButton? StandardButton => Get<UIStandardButton>();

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
        EventManager<Player.ChangedMovementEvent>.Subscribe(OnChangedMovement);
        EventManager<Horse.SetActiveEvent>.Subscribe(OnSetActive);
        EventManager<Horse.ChangeStateEvent>.Subscribe(OnChangeState);
    }

    protected override void UnsubscribeToEvents()
    {
        base.UnsubscribeToEvents();
        EventManager<Player.ChangedMovementEvent>.Unsubscribe(OnChangedMovement);
        EventManager<Horse.SetActiveEvent>.Unsubscribe(OnSetActive);
        EventManager<Horse.ChangeStateEvent>.Unsubscribe(OnChangeState);
    }

    private void OnChangedMovement(Player.ChangedMovementEvent changed) => VerifyConditions();

    private void OnSetActive(Horse.SetActiveEvent changed) => VerifyConditions();

    private void OnChangeState(Horse.ChangeStateEvent changed)
    {
        if (changed.State is HorseFSM.AIStates.TameWhistle or HorseFSM.AIStates.Tame)
        {
            StandardButton?.Flashing = changed.State == HorseFSM.AIStates.TameWhistle;
        }
    }
}
