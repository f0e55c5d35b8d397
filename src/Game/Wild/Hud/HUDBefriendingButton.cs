/*
 * Opens the treat menu and passes the chosen treat to the active animal. Events from the player's
 * range, from eating and from the end of befriending make the button check its conditions again; a
 * click checks once more, opens the menu and starts befriending if that has not begun. The choice
 * comes back only when the menu closes, and by then the state may have changed, so it is tested
 * anew before a treat is taken.
 */
namespace Bramblemane.Game;

/// <summary>Begins befriending the animal in range, and offers it a treat whenever it has none.</summary>
public sealed class HUDBefriendingButton : HUDConditionalComponent
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Authored]
    [Required]
    [Opens<ContextMenuWindow>]
    private WindowHandle _contextMenu = null!;

    public override bool ConditionsFulfilled => _befriendingManager.State switch
    {
        BefriendingManager.BefriendingState.InsideTriggerNotBefriending => true,
        BefriendingManager.BefriendingState.InsideTriggerBefriending => !Bait.HaveSelectedBait,
        _ => false,
    };

    /// <summary>
    /// Needs an active animal, so its callers look at the state first.
    /// </summary>
    private AnimalBaitController Bait => _befriendingManager.ActiveBefriendingAnimal!.Wild.BaitController;

    public void OnClick()
    {
        Flashing = false;
        VerifyConditions();
        if (!ConditionsFulfilled)
        {
            return;
        }

        var menu = _uiManager.OpenWindow<ContextMenuWindow>(_contextMenu);
        // SelectedItem is read when the menu closes, not here, where nothing has been chosen yet.
        menu.OnWindowClosed += _ => OnContextMenuClosed(menu.SelectedItem);
        if (_befriendingManager.State == BefriendingManager.BefriendingState.InsideTriggerNotBefriending)
        {
            _befriendingManager.StartBefriending();
        }
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Player.PlayerInAnimalSphereEvent>(changed => Refresh(flashes: changed.HasEntered));
        this.ListenWhileEnabled<Horse.FinishedEatingBait>(_ => VerifyConditions());
        this.ListenWhileEnabled<Animal.ToggleBefriending>(toggled =>
        {
            if (!toggled.Befriending)
            {
                Refresh(flashes: false);
            }
        });
    }

    private void Refresh(bool flashes)
    {
        VerifyConditions();
        Flashing = flashes;
    }

    private void OnContextMenuClosed(AssetDBEntryAsset? treat)
    {
        // TakeItem stands last because it uses up the treat: with nothing chosen, or befriending
        // over, the inventory is left alone.
        if (treat is not null
            && _befriendingManager.State == BefriendingManager.BefriendingState.InsideTriggerBefriending
            && _userManager.LocalUser.Items.TakeItem(treat))
        {
            Bait.SelectBait(treat);
        }

        this.OrNone()?.VerifyConditions();
    }
}
